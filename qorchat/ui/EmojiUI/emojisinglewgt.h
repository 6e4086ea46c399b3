/*
 * Declares a widget that holds an index and a picture's path, and hands both on when it is
 * clicked.
 */
#pragma once

#include <QWidget>

/// One cell of the emoji picker.
class EmojiSingleWgt : public QWidget
{
    Q_OBJECT

public:
    EmojiSingleWgt(int index, QWidget* parent);

    // Keeps the path alone; paintEvent() loads the picture from it.
    void SetPixMap(const QString& path);

signals:
    void signal_SendSelPix(int curindex, QString str);

protected:
    void paintEvent(QPaintEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;

private:
    const int m_curIndex;
    bool m_pressed = false;
    QString m_pixPath;
};
