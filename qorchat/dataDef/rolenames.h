#pragma once

#include <QByteArray>
#include <QHash>
#include <QMetaEnum>

/// The roles of a list model under the names of their enumerators, as QML asks for them.
template<class Roles>
QHash<int, QByteArray> roleNamesOf()
{
    const QMetaEnum roles = QMetaEnum::fromType<Roles>();
    QHash<int, QByteArray> names;
    for (int i = 0; i < roles.keyCount(); ++i) {
        names.insert(roles.value(i), roles.key(i));
    }
    return names;
}
