/*
 * Keeps one table that ties each colour's group, key and fallback text to the member that holds
 * it. Code can walk through fields() and reach the members by pointer instead of naming each one,
 * as defaults() does. The colours stay text here and are not parsed.
 */
#include "ui/CustomUI/colorstyle.h"

const QVector<ColorStyle::Field>& ColorStyle::fields()
{
// Key and member come from the same word, so they can't drift apart: the row for fontColor_white
// gets the key "fontColor_white" and a pointer to that member. Renaming a member therefore renames
// its key as well.
#define QOR_COLOR(group, name, fallback) {group, #name, fallback, &ColorStyle::name}
    // Built at the first call and shared by all later ones, so the returned reference stays
    // usable. A new member needs a row here, or defaults() leaves it empty.
    static const QVector<Field> all = {
        QOR_COLOR("FontColor", fontColor_white, "#FFFFFF"),
        QOR_COLOR("FontColor", fontColor_black, "#000000"),
        QOR_COLOR("FontColor", fontColor_light, "#EEEEEE"),
        QOR_COLOR("FontColor", fontColor_dark, "#333333"),
        QOR_COLOR("DelegateColor", delegateColor_normal, "#EEEEEE"),
        QOR_COLOR("DelegateColor", delegateColor_hover, "#C0C0C0"),
        QOR_COLOR("DelegateColor", delegateColor_selected, "#C0C0C0"),
        QOR_COLOR("DelegateColor", delegateColor_disabled, "#DDDDDD"),
        QOR_COLOR("StyleColor", styleColor_one, "#C0C0C0"),
        QOR_COLOR("StyleColor", styleColor_two, "#C0C0C0"),
        QOR_COLOR("StyleColor", styleColor_three, "#C0C0C0"),
        QOR_COLOR("PaletteColor", palette_Base, "#FFFFFF"),
        QOR_COLOR("PaletteColor", palette_AlternateBase, "rgba(0,0,0,0.03)"),
        QOR_COLOR("PaletteColor", palette_Window, "#F8F8F8"),
        QOR_COLOR("PaletteColor", palette_WindowText, "#414D68"),
        QOR_COLOR("PaletteColor", palette_ToolTipBase, "rgba(255,255,255,0.8)"),
        QOR_COLOR("PaletteColor", palette_ToolTipText, "#000000"),
        QOR_COLOR("PaletteColor", palette_Button, "#E5E5E5"),
        QOR_COLOR("PaletteColor", palette_ButtonText, "#414D68"),
        QOR_COLOR("PaletteColor", palette_Link, "#0082FA"),
        QOR_COLOR("PaletteColor", palette_LinkVisted, "#AD4579"),
        QOR_COLOR("PaletteColor", palette_Highlight, "#0081FF"),
        QOR_COLOR("PaletteColor", palette_HighlightedText, "#FFFFFF"),
        QOR_COLOR("PaletteColor", palette_Text, "#414D68"),
        QOR_COLOR("PaletteColor", palette_BrightText, "#3768FF"),
        QOR_COLOR("PaletteColor", palette_PlaceholderText, "rgba(85,85,85,0.4)"),
        QOR_COLOR("PaletteColor", palette_Light, "#E6E6E6"),
        QOR_COLOR("PaletteColor", palette_MidLight, "#474747"),
        QOR_COLOR("PaletteColor", palette_Dark, "#E3E3E3"),
        QOR_COLOR("PaletteColor", palette_Mid, "#E4E4E4"),
        QOR_COLOR("PaletteColor", palette_Shadow, "rgba(0,0,0,0.05)"),
    };
#undef QOR_COLOR
    return all;
}

ColorStyle ColorStyle::defaults()
{
    ColorStyle colours;
    for (const Field& field : fields()) {
        // The member pointer picks the string in this object that the row describes.
        colours.*field.value = field.fallback;
    }
    return colours;
}
