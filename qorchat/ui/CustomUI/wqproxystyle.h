/*
 * A style that receives its colours when it is made; Qt calls the overrides while it prepares and
 * paints widgets.
 */
#pragma once

#include "ui/CustomUI/colorstyle.h"

#include <QPainterPath>
#include <QProxyStyle>

/// The application's widget style: Qt's "windows" with the skin's palette and rounded buttons.
class WqProxyStyle : public QProxyStyle
{
    Q_OBJECT

public:
    explicit WqProxyStyle(ColorStyle colours);

    void polish(QWidget* widget) override;
    void unpolish(QWidget* widget) override;
    void polish(QPalette& palette) override;
    // Handles only the panel of push buttons.
    void drawPrimitive(PrimitiveElement element, const QStyleOption* option, QPainter* painter,
                       const QWidget* widget) const override;
    // Handles only the label of push buttons, whose text turns to the bright colour while they are
    // down.
    void drawControl(ControlElement element, const QStyleOption* option, QPainter* painter,
                     const QWidget* widget) const override;
    int pixelMetric(PixelMetric metric, const QStyleOption* option, const QWidget* widget) const override;
    int styleHint(StyleHint hint, const QStyleOption* option, const QWidget* widget,
                  QStyleHintReturn* returned) const override;

    // Half the shorter side is the radius, so 100 by 30 pixels give 15 and round ends.
    static QPainterPath roundRectPath(const QRect& rect);

    // Not used by the client itself.
    static void setTexture(QPalette& palette, QPalette::ColorRole role, const QPixmap& pixmap);

private:
    // Read each time a palette is polished.
    ColorStyle colorStyle;
};
