#pragma once

#include "look.h"

#include <QAbstractButton>

/// A button of the meeting's bar: an icon above its name.
class ControlButton : public QAbstractButton
{
    Q_OBJECT
public:
    explicit ControlButton(const Look::Style& style, QWidget* parent = nullptr);

    void show(const QString& icon, const QString& name, bool isWarning = false);
    /// 0 to 1: how much of the icon is filled with the accent.
    void setLevel(double level);

    QSize sizeHint() const override;

protected:
    void paintEvent(QPaintEvent*) override;
    void keyPressEvent(QKeyEvent* event) override;
    void enterEvent(QEvent*) override { update(); }
    void leaveEvent(QEvent*) override { update(); }

private:
    const Look::Style& m_style;
    QString m_icon;
    bool m_isWarning = false;
    double m_level = 0;
};
