#pragma once

#include <QLabel>

/// An avatar that can be clicked. A square label shows it round.
class RoundHeadLabel : public QLabel
{
    Q_OBJECT

public:
    explicit RoundHeadLabel(QWidget* parent = nullptr);

    /// Give the label its size first. An empty picture changes nothing.
    void setHeadImage(QPixmap picture);

    /// The picture in an avatar's file, or a stand-in of this size where there is none.
    static QPixmap pictureIn(const QString& path, int size);

    bool eventFilter(QObject* object, QEvent* event) override;

signals:
    void clicked();

protected:
    void paintEvent(QPaintEvent* event) override;

private:
    QPixmap m_picture;
};
