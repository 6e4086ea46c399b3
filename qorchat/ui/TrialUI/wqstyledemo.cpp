// The window, and the page of the kit's own widgets.

#include "ui/TrialUI/wqstyledemo.h"

#include "ui/CustomUI/wqbackgroundwgt.h"
#include "ui/CustomUI/wqcustomstyle.h"
#include "ui/CustomUI/wqiconbtn.h"
#include "ui/CustomUI/wqinputlineedit.h"
#include "ui/CustomUI/wqpopupmenu.h"
#include "ui/CustomUI/wqpublicbtn.h"
#include "ui/CustomUI/wqreddotbtn.h"
#include "ui/CustomUI/wqtitlebar.h"
#include "ui/TrialUI/specimens.h"

#include <QGroupBox>
#include <QLabel>
#include <QTabWidget>

using namespace Specimen;

namespace {

constexpr int TITLE_HEIGHT = 50;

constexpr std::pair<const char*, GlobalStyle> STYLES[] = {
    {"Default style", DefaultStyle},
    {"Windows style", WindowsStyle},
    {"Mac style", MacStyle},
    {"Linux style", LinuxStyle},
    {"Deepin light", DeepinLightStyle},
    {"Deepin dark", DeepinDarkStyle},
    {"Default", DefaultStyle},
    {"Custom", CustomStyle},
};

WqTitleBar* titleBar(const char* name)
{
    auto* bar = named<WqTitleBar>(name);
    bar->setTitle(WqCustomStyle::instance()->getAppDisplayName());
    bar->setShowType(WqTitleBar::TitleButton_MinMaxClose);
    bar->setHeight(TITLE_HEIGHT);
    return bar;
}

QWidget* sampleTitleBars()
{
    auto* frame = named<WqBackgroundWgt>("titleWgt_frame");
    QList<QWidget*> bars;
    for (const char* name : {"titlewgt_Win", "titlewgt_Mac", "titlewgt_Linux"}) {
        bars.append(sized(titleBar(name), 500, TITLE_HEIGHT));
    }
    Form::fill(frame, bars, 20);
    frame->layout()->setContentsMargins(20, 20, 20, 20);
    return frame;
}

WqRedDotBtn* navigationButton(RedDotBtnType type, const QString& caption)
{
    auto* button = checkable(sized(new WqRedDotBtn, 70, 60));
    button->setBtnType(type);
    button->setIcon(
        QIcon(QString(":/Icon/QrcFile/Icon/RedDotBtn_%1_normal.svg").arg(button->property("Type").toString())));
    button->setIconSize({24, 24});
    button->setText(caption);
    button->setToolTip(caption);
    return button;
}

/// An empty entry is a separator.
WqRedDotBtn* withMenu(WqRedDotBtn* button, WqMenuType arrow, const QStringList& entries)
{
    QObject::connect(button, &QPushButton::clicked, button, [=] {
        auto* menu = new WqPopUpMenu(button->window());
        menu->setAttribute(Qt::WA_DeleteOnClose);
        menu->setMenuType(arrow);
        for (const QString& entry : entries) {
            menu->addAction(entry)->setSeparator(entry.isEmpty());
        }
        menu->popup(QCursor::pos());
    });
    return button;
}

QWidget* menuColumn()
{
    auto* upper = named<QGroupBox>("groupBox");
    Form::fill(upper,
               {withMenu(navigationButton(RedDotBtn_Dial, tr("Dial")), NoArrow, {"111111", "222222"}),
                withMenu(navigationButton(RedDotBtn_Msg, tr("Messages")), LeftArrow, {"333333", "444444"}),
                withMenu(navigationButton(RedDotBtn_AdBk, tr("Contacts")), BottomArrow,
                         {"555555", "666666", "", "777777", "888888"})},
               10);
    auto* lower = named<QGroupBox>("groupBox_2");
    Form::fill(lower,
               {navigationButton(RedDotBtn_Menu, tr("Menu")), navigationButton(RedDotBtn_Setting, tr("Settings"))}, 10);
    for (const QGroupBox* box : {upper, lower}) {
        box->layout()->setContentsMargins(9, 0, 9, 10);
    }
    QWidget* column = Form::column({upper, nullptr, lower}, 10);
    column->layout()->setContentsMargins(10, 10, 10, 10);
    return column;
}

/// Its words aren't drawn, since they would lie across the picture.
QWidget* icon(WqIconBtnType type, const QString& tip, const QString& words = {})
{
    const int side = type >= IconBtn_ConfPhone && type != IconBtn_ConfInvite ? 50 : 44;
    auto* button = sized(new WqIconBtn, side, side);
    button->setBtnType(type);
    button->setToolTip(tip);
    button->setAccessibleName(words.isEmpty() ? tip : words);
    return button;
}

QWidget* chatTools()
{
    return Form::row(
        {icon(IconBtn_Face, tr("Emoji")), icon(IconBtn_Voice, tr("Voice")), icon(IconBtn_Cut, tr("Screenshot")),
         icon(IconBtn_OpenFile, tr("File")), icon(IconBtn_OpenWB, tr("Whiteboard")), icon(IconBtn_AiTe, "@Ta"),
         icon(IconBtn_ShareUrl, tr("Link")), icon(IconBtn_ShareCard, tr("Card")),
         icon(IconBtn_VideoMeeting, tr("Meeting")), icon(IconBtn_History, tr("History")), nullptr,
         icon(IconBtn_FireOff, tr("Burn"), tr("Burn\noff")), icon(IconBtn_FireOn, tr("Burn"), tr("Burn\non")),
         icon(IconBtn_Call, tr("Voice")), icon(IconBtn_Vedio, tr("Video"))},
        6);
}

QWidget* meetingTools()
{
    return Form::row(
        {icon(IconBtn_ConfPhone, tr("Phone")), icon(IconBtn_ConfMicOn, tr("Microphone on"), tr("Microphone\non")),
         icon(IconBtn_ConfMicOff, tr("Microphone off"), tr("Microphone\noff")),
         icon(IconBtn_ConfCameraOn, tr("Camera on"), tr("Camera\non")),
         icon(IconBtn_ConfCameraOff, tr("Camera off"), tr("Camera\noff")), icon(IconBtn_ConfShare, tr("Share")),
         icon(IconBtn_ConfMenu, tr("Menu")), icon(IconBtn_ConfInvite, tr("Invite")), nullptr},
        6);
}

QLabel* caption(const QString& words, FontSizeType size, Qt::Alignment alignment = Qt::AlignLeft | Qt::AlignVCenter)
{
    auto* label = new QLabel(words);
    label->setAlignment(alignment);
    WqCustomStyle::setFont(label, size);
    return label;
}

/// A look's name, a button that has it, and a disabled one.
QList<QWidget*> lookRow(const QString& name, FontSizeType fontSize, WqBtnStyle look, const QString& words,
                        const QSize& size = {100, 40})
{
    const auto button = [&](const QString& label) {
        auto* made = sized(new WqPublicBtn, size.width(), size.height());
        made->setBtnStyle(look);
        made->setText(label);
        return made;
    };
    WqPublicBtn* normal = button(words);
    if (look == BtnStyle_Underline || look == BtnStyle_Switch) {
        checkable(normal, true);
    }
    return {caption(name, fontSize), normal, disabled(button(words.isEmpty() ? "" : tr("Off")))};
}

QWidget* buttonLooks()
{
    return grid("publicBnWgt",
                {{caption(tr("Style / state"), FontSize14), caption("normal", FontSize13, Qt::AlignCenter),
                  caption("disabled", FontSize12, Qt::AlignCenter)},
                 lookRow(tr("Solid"), FontSize40, BtnStyle_Solid, tr("On")),
                 lookRow(tr("Hollow"), FontSize30, BtnStyle_Hollow, tr("On")),
                 lookRow(tr("Flat"), FontSize24, BtnStyle_Flat, tr("On")),
                 lookRow(tr("Underlined"), FontSize20, BtnStyle_Underline, tr("Checkable")),
                 lookRow(tr("Switch"), FontSize17, BtnStyle_Switch, "", {50, 24}),
                 lookRow(tr("Floating"), FontSize14, BtnStyle_Floating, tr("On"), {48, 48})});
}

WqInputLineEdit* inputField(const char* name)
{
    auto* field = named<WqInputLineEdit>(name);
    field->setPlaceholderText("WqInputLineEdit");
    return field;
}

} // namespace

WqStyleDemo::WqStyleDemo(QWidget* parent)
    : QWidget(parent)
{
    setObjectName("WqStyleDemo");
    setWindowTitle("WqStyleDemo");
    resize(1000, 800);
    auto* tabs = named<QTabWidget>("tabWidget");
    tabs->addTab(scrolled("tab", makeCommonPage()), "Tab 1");
    tabs->addTab(scrolled("tab_2", makeKitPage()), "Tab 2");
    tabs->addTab(makeCataloguePage(), tr("Page"));
    tabs->setCurrentIndex(1);
    Form::fill(this, {makeTitleBar(), tabs}, 0);
}

QWidget* WqStyleDemo::makeTitleBar()
{
    WqTitleBar* bar = titleBar("titleWgt");
    connect(bar, &WqTitleBar::sig_minBtn_clicked, this, &QWidget::showMinimized);
    connect(bar, &WqTitleBar::sig_maxBtn_clicked, this, &QWidget::showMaximized);
    connect(bar, &WqTitleBar::sig_norBtn_clicked, this, &QWidget::showNormal);
    connect(bar, &WqTitleBar::sig_closeBtn_clicked, this, &QWidget::close);
    return bar;
}

QWidget* WqStyleDemo::makeKitPage()
{
    QComboBox* chooser = combo("changeStyleCombobox", {});
    for (const auto& style : STYLES) {
        chooser->addItem(tr(style.first));
    }
    connect(chooser, qOverload<int>(&QComboBox::currentIndexChanged), this, &WqStyleDemo::slot_changeStyle);

    const std::pair<QWidget*, QRect> places[] = {
        {menuColumn(), {9, 9, 110, 500}},
        {chatTools(), {130, 10, 708, 62}},
        {meetingTools(), {130, 90, 721, 81}},
        {buttonLooks(), {140, 170, 521, 340}},
        {chooser, {150, 520, 171, 36}},
        {inputField("lineEdit_2"), {340, 520, 171, 36}},
        {combo("comboBox_2", {tr("Two questions")}, true), {150, 570, 171, 36}},
        {disabled(inputField("lineEdit_3")), {340, 570, 171, 36}},
        {sampleTitleBars(), {80, 630, 611, 230}},
    };
    auto* page = new QWidget;
    for (const auto& [widget, place] : places) {
        widget->setParent(page);
        widget->setGeometry(place);
    }
    page->setMinimumSize(page->childrenRect().right() + 10, page->childrenRect().bottom() + 10);
    return page;
}

void WqStyleDemo::slot_changeStyle(int nIndex)
{
    const bool isListed = nIndex >= 0 && nIndex < int(std::size(STYLES));
    WqCustomStyle::instance()->setGlobalStyle(isListed ? STYLES[nIndex].second : DefaultStyle);
}
