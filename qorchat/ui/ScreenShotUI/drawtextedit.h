#pragma once

#include <QTextEdit>

/// A text on a screenshot. It grows with its words as far as its parent has room. Once it has lost the focus it can be
/// dragged, and a double click opens it again.
class DrawTextEdit : public QTextEdit
{
    Q_OBJECT

public:
    DrawTextEdit(const QPoint& at, const QFont& font, const QColor& colour, QWidget* parent);

    void setColour(const QColor& colour);

signals:
    void editFinished();

protected:
    void focusOutEvent(QFocusEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void mouseDoubleClickEvent(QMouseEvent* event) override;

private:
    QSize sizeFor(const QString& text) const;
    bool hasRoomFor(const QString& text) const;
    void fitText();

    const int m_letterHeight;
    QPoint m_grip;
};
