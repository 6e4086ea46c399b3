/*
 * Checks how the one WqCustomStyle object turns colour files and style sheet templates beside the
 * program into palette and sheets, how a signed-in user's logo and name replace the built-in
 * brand, and that pictures named in the sources exist. Files go to disk first, then the skin is
 * set or loaded, then the results are read back. The tests share that object, so the fixtures undo
 * in their destructors what would leak into the next test.
 */
#include "support/widgets.h"
#include "ui/CustomUI/movewidget.h"
#include "ui/CustomUI/wqcustomstyle.h"
#include "ui/CustomUI/wqproxystyle.h"
#include "ui/CustomUI/wqpublicbtn.h"
#include "ui/CustomUI/wqtoolbtn.h"

#include <QDirIterator>
#include <QLabel>
#include <QRegularExpression>

namespace {

/// Lays skins beside the program, and goes back to the client's own.
class Skin : public testing::Test
{
protected:
    // The files go before initGlobalStyle runs, because it reads them again: with wqwl.ini or
    // CustomStyle still there, the test's colours would carry over.
    ~Skin() override
    {
        // A name may stand for a folder or, as with LinuxStyle, a plain file. Each of the two
        // calls removes one kind.
        for (const char* name : {"MacStyle", "LinuxStyle", "WindowsStyle", "CustomStyle"}) {
            QFile::remove(root + name);
            QDir(root + name).removeRecursively();
        }
        QFile::remove(QCoreApplication::applicationDirPath() + "/wqwl.ini");
        skin->initGlobalStyle();
    }

    const QString root = QCoreApplication::applicationDirPath() + "/Skin/";
    WqCustomStyle* skin = WqCustomStyle::instance();
};

TEST_F(Skin, aMissingColourFileGivesTheDefaults)
{
    QDir().mkpath(root + "MacStyle");
    skin->setGlobalStyle(MacStyle);
    EXPECT_TRUE(QFile::exists(root + "MacStyle/ColorStyle.ini"));
    EXPECT_EQ(skin->getColorStyle().palette_AlternateBase, "rgba(0,0,0,0.03)");
    EXPECT_EQ(qApp->styleSheet(), "");

    // A plain file in the folder's place makes creating ColorStyle.ini fail, yet the default
    // colours must still reach both the colour record and the palette.
    writeFile(root + "LinuxStyle", "where the folder should be, so that nothing can be written");
    skin->setGlobalStyle(LinuxStyle);
    EXPECT_EQ(skin->getColorStyle().palette_Window, "#F8F8F8");
    EXPECT_EQ(QApplication::palette().window().color(), QColor("#F8F8F8"));
}

TEST_F(Skin, aStyleWithoutAFolderUsesTheDefaultsAndWritesNothing)
{
    const QString sheet = qApp->styleSheet();
    skin->setGlobalStyle(CustomStyle);
    EXPECT_EQ(qApp->styleSheet(), sheet);
    EXPECT_FALSE(QFile::exists(root + "CustomStyle"));
}

TEST_F(Skin, fillsTheTemplatesAndTellsItsWindows)
{
    writeFile(QCoreApplication::applicationDirPath() + "/wqwl.ini",
              "[app]\nthemeColor=#112233\nthemeHoverColor=#445566\n");
    writeFile(root + "CustomStyle/ColorStyle.ini",
              "[PaletteColor]\npalette_Base=white\npalette_Highlight=#123456\npalette_ToolTipBase=rgba(1,2,3,0.8)\n");
    // A name used twice is filled twice, {Palette_Base} stays because case counts, the theme
    // colour of wqwl.ini beats palette_Highlight from the colour file, and nothing from the zero
    // byte on arrives.
    writeFile(root + "CustomStyle/QssFile/GlobalStyle.qss",
              "/* {palette_Base} {palette_Base} {Palette_Base} {palette_Highlight} {accent_hover} {default_radius} "
              "*/\0 rest");
    writeFile(root + "CustomStyle/QssFile/WqPublicBtn.qss", "/* {palette_BrightText} {default_radius} */");
    WqPublicBtn button, bare;
    button.setBtnStyle(BtnStyle_Hollow);
    QStringList told;
    // The singleton outlives this test, so the connection hangs on scope, which is destroyed
    // before the list the lambda writes to.
    QObject scope;
    // Noting the sheet at the moment of the signal proves that it is already in place when windows
    // are told, and that they are told once.
    QObject::connect(skin, &WqCustomStyle::sig_changeSkin, &scope, [&] { told << qApp->styleSheet(); });

    skin->initGlobalStyle();
    EXPECT_EQ(skin->getGlobalStyle(), CustomStyle);
    EXPECT_EQ(told, QStringList{"/* white white {Palette_Base} #112233 #445566 5 */"});
    EXPECT_EQ(button.styleSheet(), "/* #445566 {default_radius} */");
    EXPECT_EQ(bare.styleSheet(), "") << "no look was ever chosen";
    EXPECT_EQ(QApplication::palette().toolTipBase().color(), QColor(1, 2, 3, 204));
    EXPECT_EQ(QApplication::palette().highlight().color(), QColor("#112233"));

    skin->setGlobalStyle(static_cast<GlobalStyle>(5));
    EXPECT_EQ(skin->getSkinPath(), root + "DefaultStyle/");
}

TEST_F(Skin, readsAndWritesColours)
{
    // An alpha is a share from 0 to 1 and is cut, not rounded: 0.03 * 255 = 7.65 gives 7. An empty
    // QColor means refused, here for a missing alpha, a channel above 255, an alpha above 1,
    // capitals or no text.
    const struct
    {
        const char* text;
        QColor color;
    } cases[] = {
        {"rgba(0,0,0,0.03)", QColor(0, 0, 0, 7)},
        {"rgba(255,255,255,0.8)", QColor(255, 255, 255, 204)},
        {"rgba(85, 85, 85, 0.4)", QColor(85, 85, 85, 102)},
        {"#414D68", QColor(65, 77, 104)},
        {"white", Qt::white},
        {"rgba(1,2,3)", {}},
        {"rgba(256,0,0,1)", {}},
        {"rgba(1,2,3,128)", {}},
        {"RGBA(1,2,3,1)", {}},
        {"", {}},
    };
    for (const auto& [text, color] : cases) {
        EXPECT_EQ(WqCustomStyle::rgbaToColor(text), color) << text;
    }
    const QColor color(65, 77, 104), clear(65, 77, 104, 128);
    EXPECT_EQ(WqCustomStyle::makeColorString(clear, "RGBA"), "rgba(65, 77, 104, 128)");
    EXPECT_EQ(WqCustomStyle::makeColorString(color, "RGB"), "rgba(65, 77, 104)");
    EXPECT_EQ(WqCustomStyle::makeColorString(color, "HEX"), "#414D68");
    // The alpha 128 is 80 in hex and stands in front; an opaque colour gets no such pair.
    EXPECT_EQ(WqCustomStyle::makeColorString(clear, "HEX"), "#80414D68");
    EXPECT_EQ(WqCustomStyle::makeColorString(color, "hex"), "#414d68");
}

class Brand : public InSession
{
protected:
    ~Brand() override { skin->setAppDisplayName({}); }

    WqCustomStyle* skin = WqCustomStyle::instance();
};

TEST_F(Brand, isTheTenantsWhileSomebodyIsSignedIn)
{
    const QString logo = context.myPath() + "/Skin/OEM_logo.png";
    QPixmap picture(8, 8);
    picture.fill(Qt::red);
    QDir().mkpath(QFileInfo(logo).path());
    ASSERT_TRUE(picture.save(logo));

    MoveWidget window;
    skin->setAppDisplayName("Acme Meetings");
    emit skin->sig_onOEMInfoChange();
    EXPECT_EQ(window.windowTitle(), "Acme Meetings");
    EXPECT_EQ(window.windowIcon().pixmap(8).toImage().pixelColor(4, 4), QColor(Qt::red));
    EXPECT_EQ(skin->getAppThemePic(), logo);
    EXPECT_EQ(skin->getAppWelcomePic(), ":/Common/QrcFile/Common/bg_welcome_page.svg");
    EXPECT_EQ(skin->getAppWelcomeWords(), "Welcome to Use Acme Meetings!");
    picture.fill(Qt::green);
    // This is ICO data under a .png name: the format has to be found from the content, and the
    // file read again rather than kept from before.
    ASSERT_TRUE(picture.save(logo, "ico"));
    EXPECT_EQ(skin->getAppThemeIcon().pixmap(8).toImage().pixelColor(4, 4), QColor(Qt::green));
    // The icon is bounded at 256 with its proportions kept: 5000 x 2500 shrinks to 256 x 128.
    writeFile(logo, R"(<svg xmlns="http://www.w3.org/2000/svg" width="5000" height="2500"/>)");
    EXPECT_EQ(skin->getAppThemeIcon().availableSizes(), QList<QSize>({{256, 128}}));

    context.setCurrentUserID("");
    EXPECT_EQ(skin->getAppThemePic(), ":/Common/QrcFile/Common/qorcloud.svg");
    EXPECT_FALSE(skin->getAppThemeIcon().isNull());
}

/// Everything in quotes or brackets that looks like a picture's path.
QStringList picturesIn(const QString& text)
{
    // The captured group leaves out the delimiters, so a quoted path and url(:/a.png) both give
    // the bare path.
    static const QRegularExpression path(R"re(["(]((?::/|\{SkinPath\})[^"()]*\.(?:svg|png|gif))[")])re");
    QStringList found;
    for (auto match = path.globalMatch(text); match.hasNext();) {
        found << match.next().captured(1);
    }
    return found;
}

TEST(Pictures, thatTheClientNamesAreThere)
{
    int walked = 0;
    QDirIterator files(QOR_CLIENT_SOURCES, {"*.cpp", "*.h", "*.ui", "*.qml", "*.qss"}, QDir::Files,
                       QDirIterator::Subdirectories);
    while (files.hasNext()) {
        const QString file = files.next();
        for (QString path : picturesIn(readFile(file))) {
            if (path.contains('%')) {
                continue; // put together at run time
            }
            path.replace("{SkinPath}", WqCustomStyle::instance()->getSkinPath());
            EXPECT_TRUE(QFile::exists(path)) << path.toStdString() << ", named in " << file.toStdString();
            ++walked;
        }
    }
    // A wrong source folder or a broken pattern would find nothing and so check nothing, hence the
    // minimum.
    EXPECT_GT(walked, 60);
}

TEST(Pictures, ofTitleBarsAndToolButtonsAreThere)
{
    for (const char* button : {"close", "min", "max", "restore"}) {
        for (const char* state : {"normal", "hover", "press"}) {
            for (const char* kind : {"mac", "dark"}) {
                const QString path = QString(":/TitleBar/QrcFile/TitleBar/%1_btn_%2_%3.png").arg(kind, button, state);
                EXPECT_TRUE(QFile::exists(path)) << path.toStdString();
            }
        }
    }
    WqToolBtn button;
    button.resize(66, 90);
    for (int type = ToolBtn_NewConf; type <= ToolBtn_HostConf; ++type) {
        button.setBtnType(static_cast<WqToolBtnType>(type));
        for (const auto event : {QEvent::Enter, QEvent::Leave}) {
            QEvent passing(event);
            QApplication::sendEvent(&button, &passing);
            EXPECT_FALSE(button.icon().isNull());
            // In a picture 56 wide, column 28 is the middle and row 3 is close to the top, so an
            // image left blank there fails.
            EXPECT_GT(qAlpha(button.icon().pixmap(56).toImage().pixel(28, 3)), 0) << type;
        }
    }
}

} // namespace
