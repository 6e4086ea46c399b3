#pragma once

#include <QQuickWidget>

/// Shows a QML view in its own size, also after a change of the desktop's scale, at which Qt's widget goes on drawing
/// in the former one until it comes to another screen.
class WqQuickWgt : public QQuickWidget
{
    Q_OBJECT

public:
    explicit WqQuickWgt(QWidget* parent = nullptr);

    void setSourceUrl(const QUrl& url);

protected:
    void paintEvent(QPaintEvent* event) override;

private:
    qreal m_scale;
};
