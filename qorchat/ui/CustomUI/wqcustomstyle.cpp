/*
 * Loads a skin from the program's folder and gives its colours, style sheets and fonts to the
 * application. setGlobalStyle() drives it: it stores the chosen skin, reads the colours, lets the
 * brand override some of them, installs the style and the global sheet, and then signals the
 * change. The sheets are templates whose placeholders readTemplate() fills from the current
 * colours, so the colours must be loaded first. Single widgets get their sheets through
 * setWidgetStyle(), and the remaining helpers convert colours, tint icons, make fonts and cut
 * window corners.
 */
#include "ui/CustomUI/wqcustomstyle.h"

#include "common/wqwhitelabelconfig.h"
#include "compositing.h"
#include "ui/CustomUI/wqproxystyle.h"

#include <QApplication>
#include <QDir>
#include <QFile>
#include <QPainter>
#include <QRegularExpression>
#include <QSettings>
#include <QtMath>
#include <QWidget>

namespace {
const char* skinFolder(int style)
{
    switch (style) {
    case WindowsStyle:
        return "WindowsStyle/";
    case MacStyle:
        return "MacStyle/";
    case LinuxStyle:
        return "LinuxStyle/";
    case DeepinLightStyle:
        return "DeepinLightStyle/";
    case DeepinDarkStyle:
        return "DeepinDarkStyle/";
    case CustomStyle:
        return "CustomStyle/";
    default:
        // A style without a folder of its own shares the default one.
        return "DefaultStyle/";
    }
}

QString skinRoot()
{
    // The root and the folder names both end in a slash, so paths are made by plain joining.
    return QCoreApplication::applicationDirPath() + "/Skin/";
}

ColorStyle readColours(const QString& path)
{
    // Without a file, as in a program folder that can't be written, the defaults hold.
    if (!QFile::exists(path)) {
        return ColorStyle::defaults();
    }
    QSettings file(path, QSettings::IniFormat);
    file.setIniCodec("UTF-8");
    ColorStyle colours;
    // The reader takes an unquoted rgba(…) for a list.
    for (const ColorStyle::Field& field : ColorStyle::fields()) {
        // An unquoted "rgba(0,0,0,0.2)" arrives as four pieces and is joined again; a quoted one
        // arrives whole and stays as it is. A key that the file lacks gives an empty text, not the
        // default.
        colours.*field.value = file.value(QString("%1/%2").arg(field.group, field.name)).toStringList().join(',');
    }
    return colours;
}

void logColours(const ColorStyle& colours)
{
    qDebug("\n-------------------------ColorStyle-------------------------");
    const char* group = nullptr;
    for (const ColorStyle::Field& field : ColorStyle::fields()) {
        // Draws a rule wherever the group changes, but none before the first. This relies on
        // fields() keeping the fields of a group together.
        if (group && qstrcmp(group, field.group) != 0) {
            qDebug("----------------------------------------------------------");
        }
        group = field.group;
        qDebug("%s = %s", field.name, qUtf8Printable(colours.*field.value));
    }
    qDebug("-----------------------------End-----------------------------\n");
}

/// The style sheet of an old-fashioned thin scroll bar with this handle.
QString scrollBarSheet(const char* handle, const char* hovered)
{
    static const char* const sheet = R"(
QScrollBar:vertical { width: 6px; margin: 0px; padding: 0px; background: transparent; }
QScrollBar::handle:vertical { width: 6px; min-height: 18px; border-radius: 3px; background: %1; }
QScrollBar::handle:vertical:hover { background: %2; }
QScrollBar::add-page:vertical { width: 6px; background: transparent; border-bottom-left-radius: 3px; border-bottom-right-radius: 3px; }
QScrollBar::sub-page:vertical { width: 6px; background: transparent; border-top-left-radius: 3px; border-top-right-radius: 3px; }
QScrollBar::add-line:vertical { width: 6px; height: 6px; border-radius: 3px; background: transparent; subcontrol-position: bottom; }
QScrollBar::sub-line:vertical { width: 6px; height: 6px; border-radius: 3px; background: transparent; subcontrol-position: top; }
QScrollBar:horizontal { height: 6px; margin: 0px; padding: 0px; background: transparent; }
QScrollBar::handle:horizontal { height: 6px; min-width: 18px; border-radius: 3px; background: %1; }
QScrollBar::handle:horizontal:hover { background: %2; }
QScrollBar::add-page:horizontal { width: 6px; background: transparent; border-top-right-radius: 3px; border-bottom-right-radius: 3px; }
QScrollBar::sub-page:horizontal { width: 6px; background: transparent; border-top-left-radius: 3px; border-bottom-left-radius: 3px; }
QScrollBar::add-line:horizontal { width: 6px; height: 6px; border-radius: 3px; background: transparent; subcontrol-position: right; }
QScrollBar::sub-line:horizontal { width: 6px; height: 6px; border-radius: 3px; background: transparent; subcontrol-position: left; }
)";
    // Fills the markers for both directions at once, so vertical and horizontal bars share their
    // colours.
    return QString(sheet).arg(handle, hovered);
}
} // namespace

WqCustomStyle* WqCustomStyle::ins = nullptr;

WqCustomStyle::WqCustomStyle()
{
    // The interface's font is a Mac's; these stand in for it elsewhere.
    QFont::insertSubstitutions("PingFang SC", {"Noto Sans", "Noto Sans CJK SC"});
}

WqCustomStyle* WqCustomStyle::instance()
{
    // There is no lock, so the first call must not run in two threads at once.
    if (!ins) {
        ins = new WqCustomStyle;
    }
    return ins;
}

void WqCustomStyle::initGlobalStyle()
{
    // A custom skin wins by its folder being there; nothing in it is checked.
    setGlobalStyle(QDir(skinRoot() + skinFolder(CustomStyle)).exists() ? CustomStyle : DefaultStyle);
}

void WqCustomStyle::setGlobalStyle(GlobalStyle style)
{
    // The order matters: the skin decides the path of the colours, the colours go into the global
    // sheet, and listeners should find all of it in place when the signals come.
    globalStyle = style;
    changeColorStyle();
    changeGlobalStyle();
    emit sig_changeSkin();
    emit sig_onThemeTypeChanged(0);
}

QString WqCustomStyle::getSkinPath() const
{
    const QString own = skinRoot() + skinFolder(globalStyle);
    // Falls back as a whole: if the skin's folder exists but lacks a file, the default skin isn't
    // searched for it.
    return QDir(own).exists() ? own : skinRoot() + skinFolder(DefaultStyle);
}

void WqCustomStyle::initColorStyle()
{
    QSettings file(getSkinPath() + "ColorStyle.ini", QSettings::IniFormat);
    file.setIniCodec("UTF-8");
    // Writes each default under "group/name", the keys that readColours() asks for. The file is
    // saved when the settings object goes out of scope, so it is there when changeColorStyle()
    // reads it.
    for (const ColorStyle::Field& field : ColorStyle::fields()) {
        file.setValue(QString("%1/%2").arg(field.group, field.name), QString(field.fallback));
    }
}

void WqCustomStyle::changeColorStyle()
{
    const QString path = getSkinPath() + "ColorStyle.ini";
    if (!QFile::exists(path)) {
        initColorStyle();
    }
    colorStyle = readColours(path);

    const WqWhiteLabelConfig brand;
    // The brand's colours replace what the file says, so editing these four or palette_BrightText
    // in it has no effect.
    colorStyle.styleColor_one = colorStyle.styleColor_two = colorStyle.styleColor_three = colorStyle.palette_Highlight =
        brand.themeColor();
    colorStyle.palette_BrightText = brand.themeHoverColor();
    logColours(colorStyle);

    // Without a base colour the present style stays. Otherwise the application takes ownership of
    // the new one and deletes the one before.
    if (!colorStyle.palette_Base.isEmpty()) {
        QApplication::setStyle(new WqProxyStyle(colorStyle));
    }
}

QString WqCustomStyle::readTemplate(const QString& path) const
{
    QFile file(path);
    if (!file.open(QIODevice::ReadOnly)) {
        // A file that can't be opened gives an empty sheet, which clears the widget's when it is
        // set.
        return {};
    }
    const QByteArray bytes = file.readAll();
    QString sheet = QString::fromUtf8(bytes.constData()); // up to the first zero byte
    sheet.replace("{SkinPath}", getSkinPath());
    for (const ColorStyle::Field& field : ColorStyle::fields()) {
        // Only palette fields have a placeholder, their name in braces; those of other groups stay
        // in the sheet as written.
        if (qstrcmp(field.group, "PaletteColor") == 0) {
            sheet.replace(QString("{%1}").arg(field.name), colorStyle.*field.value);
        }
    }
    // These colours are computed, not read from the file. The soft accent needs the form with
    // alpha, as name() alone would drop its transparency.
    return sheet.replace("{quiet_text}", QColor(QUIET_TEXT).name())
        .replace("{accent_hover}", getAccentHover().name())
        .replace("{accent_pressed}", getAccentPressed().name())
        .replace("{accent_soft}", getAccentSoft().name(QColor::HexArgb));
}

void WqCustomStyle::changeGlobalStyle()
{
    const QString path = getSkinPath() + "QssFile/GlobalStyle.qss";
    if (!QFile::exists(path)) {
        // Clears the sheet of the previous skin, which would otherwise stay with the new colours.
        qApp->setStyleSheet({});
        qDebug("Global_QSS_File_Not_Exist : %s", qUtf8Printable(path));
        return;
    }
    QString sheet = readTemplate(path);
    // Replaced here and not in readTemplate(), so a sheet for setWidgetStyle() can't use these
    // two.
    sheet.replace("{default_radius}", "5").replace("{menu_leftPadding}", "15");
    qApp->setStyleSheet(sheet);
    qDebug("Global_Style : %s", qUtf8Printable(path));
}

// The colours go into the sheet as plain text, so after a change of skin this has to be called
// again. If the skin has no such file, the widget keeps the sheet it has.
void WqCustomStyle::setWidgetStyle(QWidget* widget, const QString& fileName)
{
    const QString path = getSkinPath() + "QssFile/" + fileName;
    if (!QFile::exists(path)) {
        qDebug("QSS_File_Not_Exist : %s %s", qUtf8Printable(widget->objectName()), qUtf8Printable(path));
        return;
    }
    widget->setStyleSheet(readTemplate(path));
    widget->update();
}

QColor WqCustomStyle::getAccentHover() const
{
    const QColor accent = getAccentColor();
    const QColor hover = rgbaToColor(colorStyle.palette_BrightText);
    // A brand that names only one colour still shows where the mouse is.
    const auto lighter = [](int part) { return part + (255 - part) / 7; };
    return hover == accent ? QColor(lighter(accent.red()), lighter(accent.green()), lighter(accent.blue())) : hover;
}

QColor WqCustomStyle::getAccentSoft() const
{
    QColor color = getAccentColor();
    color.setAlphaF(0.1);
    return color;
}

QIcon WqCustomStyle::getColouredIcon(const QString& path, const QColor& color, int size)
{
    QPixmap picture = QIcon(path).pixmap(size, size);
    QPainter painter(&picture);
    // Keeps the picture's transparency and replaces its colours, so only its shape matters: a
    // half-transparent edge pixel becomes the new colour at half strength.
    painter.setCompositionMode(QPainter::CompositionMode_SourceIn);
    painter.fillRect(picture.rect(), color);
    return picture;
}

ColorStyle WqCustomStyle::getColorStyle(QWidget*) const
{
    return colorStyle;
}

QFont WqCustomStyle::getFont(FontSizeType size)
{
    QFont font("PingFang SC");
    font.setHintingPreference(QFont::PreferFullHinting);
    // The enumerators' values are the sizes in pixels, so the text doesn't scale with the screen's
    // point size.
    font.setPixelSize(size);
    return font;
}

void WqCustomStyle::setFont(QWidget* widget, FontSizeType size)
{
    // Without a widget the font becomes the application's default.
    if (widget) {
        widget->setFont(getFont(size));
    } else {
        QApplication::setFont(getFont(size));
    }
}

// Reads "rgba(r,g,b,a)" with the alpha as a fraction, or else a name or a "#" form that QColor
// knows. Empty or unreadable text gives an invalid colour.
QColor WqCustomStyle::rgbaToColor(QString text)
{
    if (text.startsWith("rgba")) {
        static const QRegularExpression notNumbers("HEX|rgba|[()]");
        text.remove(notNumbers);
        const QStringList parts = text.split(',');
        if (parts.size() == 4) {
            // An alpha of 0.5 gives 127. The bounds keep the cast within int and still let bad
            // values show: 7 is cut to 2 and gives 510, which makes the colour invalid.
            const int alpha = static_cast<int>(qBound(-1.0, parts[3].toDouble(), 2.0) * 255);
            const QColor color(parts[0].toInt(), parts[1].toInt(), parts[2].toInt(), alpha);
            return color.isValid() ? color : QColor();
        }
    }
    QColor color;
    if (!text.isEmpty()) {
        color.setNamedColor(text);
    }
    return color;
}

QString WqCustomStyle::makeColorString(const QColor& color, const QString& mode)
{
    if (mode == "RGBA") {
        return QString("rgba(%1, %2, %3, %4)").arg(color.red()).arg(color.green()).arg(color.blue()).arg(color.alpha());
    }
    if (mode == "RGB") {
        return QString("rgba(%1, %2, %3)").arg(color.red()).arg(color.green()).arg(color.blue());
    }
    if (mode == "HEX") {
        // An opaque colour has six digits; any other has eight, with the alpha in front.
        return color.name(color.alpha() == 255 ? QColor::HexRgb : QColor::HexArgb).toUpper();
    }
    return color.name();
}

// Gives the window a mask with round corners where the desktop can't blend them. The mask is made
// for the present size, so it has to be made anew after a resize.
void WqCustomStyle::cutCorners(QWidget* window, int radius)
{
    if (isDesktopCompositing()) {
        return;
    }
    const qreal halfClear = window->testAttribute(Qt::WA_TranslucentBackground) ? 0.9 : 0; // They would be dark.
    // Row by row: the region of a polygon has four different corners.
    QRegion shape(window->rect().adjusted(0, radius, 0, -radius));
    for (int row = 0; row < radius; ++row) {
        // The height from the middle of this pixel row to the centre of the corner's circle, hence
        // the half.
        const qreal rise = radius - row - 0.5;
        // The pixels to leave out at either end, by Pythagoras. For a radius of 5, row 0 has a
        // rise of 4.5 and loses 5 - 2.18 = 2.82, rounded to 3; row 4 loses none. On a translucent
        // window 0.9 is added first, which makes them 4 and 1.
        const int cut = qRound(radius - qSqrt(radius * radius - rise * rise) + halfClear);
        // One rectangle reaches from this row to its mirror at the bottom, so the four corners
        // come out alike.
        shape += window->rect().adjusted(cut, row, -cut, -row);
    }
    window->setMask(shape);
}

QString WqCustomStyle::getScrollBarQssEnter()
{
    // The handle darkens under the mouse. The sizes are those of the other sheet, so swapping the
    // two doesn't shift the layout.
    return scrollBarSheet("rgba(0,0,0,20%)", "rgba(0,0,0,33%)");
}

QString WqCustomStyle::getScrollBarQssLeave()
{
    // Fully transparent: the bar keeps its room but can't be seen.
    return scrollBarSheet("rgba(0,0,0,0%)", "rgba(0,0,0,0%)");
}
