#pragma once

#include <QQuickWidget>

/// Shows a QML view in its own size.
class WqQuickWgt : public QQuickWidget
{
    Q_OBJECT

public:
    explicit WqQuickWgt(QWidget* parent = nullptr);

    void setSourceUrl(const QUrl& url);
};
