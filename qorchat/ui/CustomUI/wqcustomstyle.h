#pragma once

#include "ui/CustomUI/colorstyle.h"

#include <QColor>
#include <QFont>
#include <QIcon>
#include <QObject>
#include <QPalette>

/// Each names a folder of "Skin" beside the program.
enum GlobalStyle : int {
    DefaultStyle = 0,
    WindowsStyle = 10,
    MacStyle = 20,
    LinuxStyle = 30,
    DeepinLightStyle = 31,
    DeepinDarkStyle = 32,
    CustomStyle = 101
};

/// Sizes of the interface's text; the value is the size in pixels.
enum FontSizeType : int {
    FontSize9 = 9,
    FontSize10 = 10,
    FontSize12 = 12,
    FontSize13 = 13,
    FontSize14 = 14, ///< What the application uses by default.
    FontSize17 = 17,
    FontSize20 = 20,
    FontSize24 = 24,
    FontSize30 = 30,
    FontSize40 = 40
};

/// The look of all windows: the skin with its colours, style sheets and fonts, and the name and pictures of the brand.
/// For the GUI thread alone.
class WqCustomStyle : public QObject
{
    Q_OBJECT

public:
    /// Lives until the process ends.
    static WqCustomStyle* instance();

    /// Loads the skin at the start: "CustomStyle" when that folder is there, otherwise "DefaultStyle".
    void initGlobalStyle();
    void setGlobalStyle(GlobalStyle style);
    GlobalStyle getGlobalStyle() const { return static_cast<GlobalStyle>(globalStyle); }
    /// The skin's folder, with a "/" at its end. A style that has none uses the default's.
    QString getSkinPath() const;

    // The steps of loading a skin.
    /// Writes the colour file with its defaults.
    void initColorStyle();
    void changeColorStyle();
    void changeGlobalStyle();

    /// Gives the widget the skin's own style sheet for its class, such as "WqPublicBtn.qss".
    void setWidgetStyle(QWidget* widget, const QString& fileName);

    ColorStyle getColorStyle(QWidget* widget = nullptr) const;

    /// Of what matters less, and can still be read on every light ground. A style sheet has it as {quiet_text}.
    static constexpr QRgb QUIET_TEXT = 0xff5b6577;

    // The brand's one colour. A style sheet has these as {accent_hover}, {accent_pressed} and {accent_soft}.
    QColor getAccentColor() const { return rgbaToColor(colorStyle.palette_Highlight); }
    QColor getAccentHover() const;
    QColor getAccentPressed() const { return getAccentColor().darker(115); }
    /// The ground of what is selected.
    QColor getAccentSoft() const;
    /// A picture, which has a single colour, in another one.
    static QIcon getColouredIcon(const QString& path, const QColor& color, int size);

    /// The arrangement of a title bar's buttons: as on a Mac.
    int getTitleStyle() const { return MacStyle; }

    static QFont getFont(FontSizeType size);
    /// Without a widget it is the application's font.
    static void setFont(QWidget* widget, FontSizeType size);

    /// Reads every form of colour that a skin may use. An invalid colour for anything else.
    static QColor rgbaToColor(QString text);
    /// Cuts the corners off a rounded, see-through window, where the desktop would show them black. To be called
    /// whenever its size changes.
    static void cutCorners(QWidget* window, int radius);

    // The brand. The pictures are the tenant's, once a user has signed in and they have arrived.
    void setAppDisplayName(const QString& name) { appDisplayName = name; }
    QString getAppDisplayName() const;
    QString getAppThemePic() const;
    QIcon getAppThemeIcon() const;
    QString getAppWelcomePic() const;
    void setAppWelcomeWords(const QString& words) { appWelcomeWords = words; }
    QString getAppWelcomeWords() const;

    /// The same as the free function of the pinyin tools.
    static QString getChinese2Pinyin(const QString& text);

    // Not used by the client itself.
    QPalette getApplicationPalette() const { return {}; }
    /// The mode is "RGBA" (with an alpha from 0 to 255), "RGB" or "HEX"; any other gives the colour's name.
    static QString makeColorString(const QColor& color, const QString& mode);
    static QString getScrollBarQssEnter();
    static QString getScrollBarQssLeave();

signals:
    /// Another skin is in place: whoever keeps something of the old one renews it.
    void sig_changeSkin();
    void sig_onThemeTypeChanged(int type);
    /// The tenant's brand has changed. Emitted by whoever has stored it.
    void sig_onOEMInfoChange();

private:
    WqCustomStyle();
    QString readTemplate(const QString& path) const;

    static WqCustomStyle* ins;

    int globalStyle = -1;
    ColorStyle colorStyle;
    QString appDisplayName;
    QString appWelcomeWords;
};

/// What the skin has for this role.
inline QColor skinColor(QString ColorStyle::* role)
{
    return WqCustomStyle::rgbaToColor(WqCustomStyle::instance()->getColorStyle().*role);
}
