#pragma once

#include "meetingnotices.h"
#include "ownmedia.h"
#include "participanttile.h"

#include <QPointer>

/// The meeting in the program's own windows: tiles where the program wants them, the notices, and who shares. What it
/// puts there goes with it, and any of those windows may go first. The mouse reaches them through the tiles.
class EmbeddedMeeting : public QObject
{
    Q_OBJECT
public:
    EmbeddedMeeting(MeetingSdk& sdk, const Look::Style& style, Media& media);
    ~EmbeddedMeeting() override;

    /// One of the video containers is a widget of this program.
    static bool hasRoom(const MeetingSdkWindowState& state);

    /// Reads the SDK's state again.
    void refresh();
    /// The program's, as soon as it has a place for the video.
    QWidget* window();
    MeetingSdkError raise(bool takesKeys);

protected:
    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    using People = std::vector<MeetingSdkUserInfo>;

    /// A widget stays the container when it gets another native window.
    QWidget* widgetOf(void* window);
    void showTiles(const MeetingSdkWindowState& state, const People& people);
    void showSharing(const MeetingSdkWindowState& state, const People& people);
    void showNotices(MeetingSdkWindowState state, const People& people);
    void fit();

    MeetingSdk& m_sdk;
    const Look::Style& m_style;
    QHash<void*, QPointer<QWidget>> m_containers;
    QList<QPointer<ParticipantTile>> m_tiles;
    QList<QPointer<ParticipantTile>> m_ownTiles;
    QList<QPointer<QLabel>> m_shares;
    QPointer<MeetingNotices> m_notices;
    OwnMedia m_media;
};
