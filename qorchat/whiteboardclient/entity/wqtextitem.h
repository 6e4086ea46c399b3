#pragma once

#include "whiteboardclient/entity/wqshapebase.h"

#include <QGraphicsTextItem>
#include <QSet>

/// A plain text on a canvas. A double click edits it; Return ends the edit, and so does leaving it.
class WqTextItem : public QGraphicsTextItem, public WqShapeBase
{
    Q_OBJECT

public:
    WqTextItem();

    void serialize(QJsonObject& record) const override;
    void restore(const JsonReader& record) override;

    /// The text without an edit in progress.
    QString getMsg() const { return m_msg; }
    /// An edit in progress is not disturbed: this text is shown if that changes nothing.
    void setMsg(const QString& text);
    /// Whether it was edited since it became what this record says.
    bool isNewerThan(const JsonReader& record) const;
    /// The user's text takes the place of the present one. If that is somebody else's, written meanwhile, the lines of
    /// both stay.
    void write(const QString& own);
    int getFontsize() const { return m_fontSize; }
    void setFontsize(int pixels);
    QColor getColor() const { return defaultTextColor(); }
    void setColor(const QColor& color) { setDefaultTextColor(color); }
    /// Where it was placed, or its last record put it. Setting it moves nothing.
    QPointF getStartPos() const { return m_startPos; }
    void setStartPos(const QPointF& point) { m_startPos = point; }
    /// Whether it was edited once, or came from a record.
    bool getFirstChanged() const { return m_wasChanged; }
    void setFirstChanged(bool changed) { m_wasChanged = changed; }

    bool isEditing() const { return textInteractionFlags() != Qt::NoTextInteraction; }
    /// Whether an edit is in progress that has changed the text.
    bool isBeingChanged() const { return isEditing() && toPlainText() != m_beforeEdit; }
    /// With replacing, what is typed takes the place of the text; else it is added at the end.
    void beginEdit(bool replacing);
    void editTextFinish();
    /// Whatever the open text says at its end, it is told as a change.
    void forgetFormer() { m_beforeEdit = QChar::Null; }

    /// Without a view, as in a thumbnail, neither the edit nor the frame of a selected text is shown.
    void paint(QPainter* painter, const QStyleOptionGraphicsItem* option, QWidget* view) override;

    // Not used by the client itself.
    QString getCreator() const { return m_creator; }
    void setCreator(const QString& creator) { m_creator = creator; }

signals:
    /// An edit has ended with another text.
    void sig_textChanged();

protected:
    void mousePressEvent(QGraphicsSceneMouseEvent* event) override;
    void mouseDoubleClickEvent(QGraphicsSceneMouseEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;
    void focusOutEvent(QFocusEvent* event) override;
    void hoverEnterEvent(QGraphicsSceneHoverEvent* event) override;

private:
    QString m_msg;
    QString m_beforeEdit;
    QSet<QString> m_known; ///< What the user has edited or written here. It may be reported late.
    QString m_creator;
    QPointF m_startPos;
    int m_fontSize = 14;
    bool m_wasChanged = false;
};
