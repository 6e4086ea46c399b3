#pragma once

#include "look.h"
#include "meetingsdkwindow.h"

#include <QLabel>

/// Who shares, that the connection broke, and who waits, with the button that lets him in.
class MeetingNotices : public QWidget
{
    Q_OBJECT
public:
    MeetingNotices(MeetingSdk& sdk, const Look::Style& style, QWidget* parent = nullptr);

    /// The trouble is that of the own devices. False when there is nothing to say.
    bool refresh(const MeetingSdkWindowState& state, const std::vector<MeetingSdkUserInfo>& people,
                 const QString& trouble);

private:
    const Look::Style& m_style;
    std::uint32_t m_firstWaiting = 0;
    QLabel* const m_noticeText;
    QLabel* const m_waitingText;
};
