#pragma once

#include <QObject>
#include <QPixmap>
#include <QSharedPointer>

/// One page of a whiteboard, or the entry of the canvas list that adds one.
class Canvas : public QObject
{
    Q_OBJECT

public:
    enum CANVAS_TYPE { CANVAS_PAGE = 0, CANVAS_ADD = 1 };
    static constexpr QSize THUMBNAIL_SIZE{175, 107};

    using QObject::QObject;

    CANVAS_TYPE type() const { return m_type; }
    void setType(CANVAS_TYPE type) { m_type = type; }
    QString id() const { return m_id; }
    void setId(const QString& id) { m_id = id; }
    /// When it was created. The list is in this order.
    qint64 timeStamp() const { return m_timeStamp; }
    void setTimeStamp(qint64 time) { m_timeStamp = time; }
    /// Whether it is the one that the whiteboard shows.
    bool sw() const { return m_sw; }
    void setSw(bool sw) { m_sw = sw; }
    QPixmap thumbnail() const { return m_thumbnail; }
    void setThumbnail(const QPixmap& thumbnail) { m_thumbnail = thumbnail; }

    // Not used by the client itself.
    QString whiteboardId() const { return m_whiteboardId; }
    void setWhiteboardId(const QString& id) { m_whiteboardId = id; }

private:
    QString m_id;
    QString m_whiteboardId;
    qint64 m_timeStamp = 0;
    bool m_sw = false;
    QPixmap m_thumbnail{"://img/canvas_nopic.svg"};
    CANVAS_TYPE m_type = CANVAS_PAGE;
};
