#pragma once

#include "support/printing.h"

#include <gtest/gtest.h>
#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <QString>
#include <QStringList>

/// The object that the text holds; the test fails on anything else.
inline QJsonObject json(const char* text)
{
    const QJsonDocument document = QJsonDocument::fromJson(text);
    EXPECT_TRUE(document.isObject()) << text;
    return document.object();
}

/// The object with some members replaced.
inline QJsonObject with(QJsonObject object, const QJsonObject& changes)
{
    for (auto change = changes.begin(); change != changes.end(); ++change) {
        object.insert(change.key(), change.value());
    }
    return object;
}
