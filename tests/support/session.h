/*
 * Gives each test a home of its own and, on top of it, a context with a signed-in user. The base
 * class redirects the configuration and cache folders before the derived class builds its context,
 * so that this can't meet the real user's files. Two small functions write and read files for the
 * tests.
 */
#pragma once

#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "support/printing.h"
#include "support/waiting.h"

#include <gtest/gtest.h>
#include <QCoreApplication>
#include <QDir>
#include <QFile>
#include <QTemporaryDir>

inline void writeFile(const QString& path, const QByteArray& content)
{
    QDir().mkpath(QFileInfo(path).path());
    QFile file(path);
    // ASSERT_TRUE leaves only this function, which must therefore return void; the calling test
    // goes on with a failure noted.
    ASSERT_TRUE(file.open(QIODevice::WriteOnly)) << path.toStdString();
    file.write(content);
}

inline QByteArray readFile(const QString& path)
{
    QFile file(path);
    // A missing file and an empty one look the same to the caller.
    return file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
}

/// A new user of this computer, before the first start.
class NewUser : public testing::Test
{
protected:
    NewUser()
    {
        qputenv("XDG_CONFIG_HOME", home.filePath("config").toLocal8Bit());
        qputenv("XDG_CACHE_HOME", home.filePath("cache").toLocal8Bit());
    }

    QString configPath(const QString& name) const { return home.filePath("config/Qorcloud/" + name); }

    QTemporaryDir home;
};

/// A running client, in which Anna is signed in.
class InSession : public NewUser
{
protected:
    InSession()
    {
        context.setCurrentUserID("u-anna");
        WqDatatManager::Instance()->setContext(&context);
    }
    // This body runs before the members go, so the singleton lets go of the context while it still
    // exists.
    ~InSession() override { WqDatatManager::Instance()->setContext(nullptr); }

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
