#pragma once

#include <functional>
#include <QMap>
#include <QStringList>

/// Something that a test program does in place of its tests, when a test starts it with this first argument: a second
/// client, or one that is killed in the middle of its work. It keeps the folders of the environment that it is given.
///
///     const Errand writer("write-settings", [](const QStringList& arguments) { ...; return 0; });
///     program.start(QCoreApplication::applicationFilePath(), {"write-settings"});
class Errand
{
public:
    /// Takes the arguments after the name, and gives the exit code.
    using Work = std::function<int(const QStringList& arguments)>;

    Errand(const QString& name, const Work& work) { all().insert(name, work); }

    static QMap<QString, Work>& all()
    {
        static QMap<QString, Work> errands;
        return errands;
    }
};
