#pragma once

#include "look.h"
#include "meetingsdktypes.h"

#include <QImage>
#include <QWidget>

/// One person: name, role, microphone, and the initials in place of a picture. The own tile shows the camera.
class ParticipantTile : public QWidget
{
    Q_OBJECT
public:
    explicit ParticipantTile(const Look::Style& style, QWidget* parent = nullptr);

    void show(const MeetingSdkUserInfo& person, bool isSharing);
    /// A null picture brings the initials back.
    void setPicture(const QImage& picture);

protected:
    void paintEvent(QPaintEvent*) override;

private:
    void paintAvatar(QPainter& painter) const;
    void paintRole(QPainter& painter) const;
    void paintName(QPainter& painter) const;
    QString shownName() const;

    const Look::Style& m_style;
    MeetingSdkUserInfo m_person;
    bool m_isSharing = false;
    QImage m_picture;
};
