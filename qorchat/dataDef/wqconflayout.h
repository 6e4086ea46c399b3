#pragma once

#include <QJsonObject>
#include <QList>
#include <QMap>
#include <QMetaType>
#include <QStringList>

/// The video layout that the service imposes on one screen of a running conference.
class WqConfLayout
{
public:
    /// A user or a meeting-room device that a window group shows.
    struct DisplayInfo
    {
        QString type; ///< "USER" or "ENDPOINT".
        QString id;
        QString name;
        QString deviceName;
    };

    struct WindowInfo
    {
        QString windowGroupId;
        QString windowId;
        int order = 0;
        int grid = 0;
        int top = 0;
        int bottom = 0;
        int left = 0;
        int right = 0;
    };

    struct WindowGroupInfo
    {
        QString windowGroupId;
        QString type; ///< "AUTO", "ACTIVE_SPEAKER", "FIX" or "LOOP".
        qint64 loopInterval = 0;
        quint64 loopStartTime = 0;
        QStringList displayKeys; ///< "TYPE|ID|NAME" for each display.
        QList<DisplayInfo> displays;
        QList<WindowInfo> windows;
    };

    /// Forgets the screen; its size and what the meeting window keeps here stay.
    void init();
    /// The service's screen object. Its window groups are added to those that are there.
    void parse(const QJsonObject& screen);

    QString screenId;
    QString conferenceId;
    QString layout;
    int width = 0;
    int height = 0;
    QList<WindowGroupInfo> windowGroups;
    QMap<QString, WindowGroupInfo> windowGroupMap;
    QMap<QString, WindowInfo> windowMap; ///< By the decimal text of the window's order.

    // Kept here by the client's own meeting window.
    int layoutMode = 20;
    int userCount = -1;
    bool autoSortByActive = true;
    bool contentSharing = false;
};

Q_DECLARE_METATYPE(WqConfLayout)
