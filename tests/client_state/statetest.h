/*
 * Helps tests of the client's state with readable output, waiting, files and two fixtures. NewUser
 * points the settings and the cache at a temporary directory, and Session adds a context with a
 * signed-in user, which the data manager holds for as long as the test lives.
 */
#pragma once

#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"

#include <gtest/gtest.h>
#include <ostream>
#include <QCoreApplication>
#include <QDeadlineTimer>
#include <QDir>
#include <QFile>
#include <QTemporaryDir>
#include <QThread>

// GoogleTest finds this by the argument's type, so it has to stay in the global namespace, where
// QString is.
inline void PrintTo(const QString& text, std::ostream* out)
{
    *out << '"' << text.toStdString() << '"';
}

inline void PrintTo(const QStringList& texts, std::ostream* out)
{
    // The separator brings the inner quotes and the call the outer ones: a and b become "a", "b".
    // An empty list looks like one empty string.
    PrintTo(texts.join("\", \""), out);
}

/// Lets the program work until the condition holds; false after ten seconds.
template<class Condition>
bool waitFor(Condition holds)
{
    // Events are handled before each check, so that queued signals can make the condition true.
    for (const QDeadlineTimer end(10'000); !end.hasExpired();) {
        QCoreApplication::processEvents();
        if (holds()) {
            return true;
        }
        QThread::usleep(500);
    }
    return false;
}

inline void writeFile(const QString& path, const QByteArray& content)
{
    QDir().mkpath(QFileInfo(path).path());
    QFile file(path);
    // A failed assertion leaves only this function; the calling test is marked as failed but runs
    // on.
    ASSERT_TRUE(file.open(QIODevice::WriteOnly)) << path.toStdString();
    file.write(content);
}

inline QByteArray readFile(const QString& path)
{
    QFile file(path);
    // A file that can't be opened looks the same as an empty one.
    return file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
}

/// A new user of this computer, before the first start.
class NewUser : public testing::Test
{
protected:
    NewUser()
    {
        // Runs before the members of derived classes are constructed, so the context in Session
        // already sees these folders.
        qputenv("XDG_CONFIG_HOME", home.filePath("config").toLocal8Bit());
        qputenv("XDG_CACHE_HOME", home.filePath("cache").toLocal8Bit());
    }

    QString configPath(const QString& name) const { return home.filePath("config/Qorcloud/" + name); }

    QTemporaryDir home;
};

/// A running client, in which Anna is signed in.
class Session : public NewUser
{
protected:
    Session()
    {
        context.setCurrentUserID("u-anna");
        WqDatatManager::Instance()->setContext(&context);
    }
    // Runs before `context` is destroyed, so the manager isn't left with a dangling pointer.
    ~Session() override { WqDatatManager::Instance()->setContext(nullptr); }

    static QSharedPointer<WqPerson> person(const QString& id, const QString& setId, const QString& name = "Ben")
    {
        auto person = QSharedPointer<WqPerson>::create();
        person->setId(id);
        person->setSetId(setId);
        person->setName(name);
        return person;
    }

    WqAppContext context;
};
