#pragma once

#include <QObject>
#include <QVariantMap>

/// The numbers that the command line gives as "--port=8080", or under another name that begins so. Nothing in the
/// client uses it.
class WqCmdParser : public QObject
{
    Q_OBJECT

public:
    WqCmdParser(int argc, char** argv);

    /// By the name without its dashes; invalid where there is none.
    QVariant getCmd(const QString& key) const { return m_values.value(key); }

private:
    QVariantMap m_values;
};
