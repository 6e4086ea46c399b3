#pragma once

#include <QString>
#include <QVector>

/// The colours of a skin as its "ColorStyle.ini" has them: "#rrggbb", a name, or "rgba(r,g,b,a)" with a from 0 to 1.
/// Read them with WqCustomStyle::rgbaToColor.
struct ColorStyle
{
    QString fontColor_white, fontColor_black, fontColor_light, fontColor_dark;
    QString delegateColor_normal, delegateColor_hover, delegateColor_selected, delegateColor_disabled;
    /// The accent colour, like palette_Highlight.
    QString styleColor_one, styleColor_two, styleColor_three;
    QString palette_Base, palette_AlternateBase, palette_Window, palette_WindowText;
    QString palette_ToolTipBase, palette_ToolTipText;
    QString palette_Button, palette_ButtonText;
    QString palette_Link, palette_LinkVisted;
    QString palette_Highlight, palette_HighlightedText;
    QString palette_Text, palette_BrightText, palette_PlaceholderText;
    QString palette_Light, palette_MidLight, palette_Dark, palette_Mid, palette_Shadow;

    struct Field
    {
        const char* group;
        const char* name;
        const char* fallback;
        QString ColorStyle::* value;
    };
    /// All fields, in the order of the file.
    static const QVector<Field>& fields();
    static ColorStyle defaults();
};
