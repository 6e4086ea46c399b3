/*
 * Provides a title strip with two sets of buttons, one in the Mac style and one in the Windows
 * style, of which one is in use. setShowType looks up which buttons to show and how wide their
 * strip is, sets the height to zero and aligns the title anew. A click goes from the button to a
 * slot and on as a signal; maximizing and restoring exchange the buttons before the signal is
 * sent. makeFor ties these signals to a window.
 */
#include "ui/CustomUI/wqtitlebar.h"

#include "ui/CustomUI/wqcustomstyle.h"
#include "ui_wqtitlebar.h"

namespace {

const char PICTURES[] = ":/TitleBar/QrcFile/TitleBar/";

// The arguments are the button's object name, the folder and the start of the file name:
// "mac_btn_close" leads to mac_btn_close_normal.png, _hover.png and _press.png. The disabled
// picture is the same for each button.
QString macButtonSheet(const QString& button, const QString& picture)
{
    const QString path = PICTURES;
    return QString(
               "QPushButton#%1{border-image:url(%2%3_normal.png);background-color:rgba(0, 0, 0, 0);border:0px solid;}"
               "QPushButton#%1:hover{border-image:url(%2%3_hover.png);border:0px solid;}"
               "QPushButton#%1:pressed{border-image:url(%2%3_press.png);border:0px solid;}"
               "QPushButton#%1:disabled{border-image:url(%2mac_btn_disabled.png);border:0px solid;}")
        .arg(button, path, picture);
}

// One argument fills all three places marked %1. The selector has no object name, as the sheet is
// set on the button itself.
QString winButtonSheet(const QString& picture)
{
    return QString("QPushButton{image:url(%1_normal.png);background-color:rgba(0, 0, 0, 0);"
                   "border:1px solid rgba(0, 0, 0, 0);}"
                   "QPushButton:hover{image:url(%1_hover.png);}"
                   "QPushButton:pressed{image:url(%1_press.png);}")
        .arg(PICTURES + picture);
}

/// Which buttons a title bar shows, and how wide their strip then is.
struct ButtonSet
{
    bool min, max, nor, close;
    int macWidth, winWidth;
};

ButtonSet buttonSet(WqTitleBar::TitleButtonType type, int titleStyle)
{
    // The widths follow from the number of buttons: 18 pixels for each plus 10 in the Mac style,
    // 45 for each plus 10 in the Windows style. Three buttons thus need 64 or 145. A new entry
    // should keep to this.
    static const QMap<int, ButtonSet> SETS{
        {WqTitleBar::TitleButton_All, {true, true, true, true, 82, 190}},
        {WqTitleBar::TitleButton_Close, {false, false, false, true, 28, 55}},
        {WqTitleBar::TitleButton_MinMaxClose, {true, true, false, true, 64, 145}},
        {WqTitleBar::TitleButton_MinNorClose, {true, false, true, true, 64, 145}},
        {WqTitleBar::TitleButton_NorClose, {false, false, true, true, 46, 100}},
    };
    if (type == WqTitleBar::TitleButton_MinClose && titleStyle == WindowsStyle) {
        // Two buttons need 2 * 45 + 10 = 100 pixels. The Mac width is not read here, since
        // setShowType uses it in the Mac style only.
        return {true, false, false, true, 10, 100};
    }
    // A type without an entry, such as TitleButton_None, shows no buttons and leaves narrow strips
    // of 10 pixels.
    return SETS.value(type, {false, false, false, false, 10, 10});
}

bool isMac()
{
    return WqCustomStyle::instance()->getTitleStyle() == MacStyle;
}

} // namespace

WqTitleBar::WqTitleBar(QWidget* parent)
    : QWidget(parent)
    , ui(std::make_unique<Ui::WqTitleBar>())
{
    ui->setupUi(this);
    ui->titleLbl->setFont(WqCustomStyle::getFont(FontSize14));
    setAlignType(TitleAlign_Center);
    setShowType(TitleButton_None);
    initWidgets();
    initConnect();
}

// Defined here, where the generated Ui class is complete, as the unique_ptr needs it for deletion.
WqTitleBar::~WqTitleBar() = default;

WqTitleBar* WqTitleBar::makeFor(QWidget* window, TitleButtonType type)
{
    // The window is the parent, so Qt deletes the bar along with it.
    auto* bar = new WqTitleBar(window);
    bar->setShowType(type);
    bar->hide();
    connect(bar, &WqTitleBar::sig_minBtn_clicked, window, &QWidget::showMinimized);
    connect(bar, &WqTitleBar::sig_maxBtn_clicked, window, &QWidget::showMaximized);
    connect(bar, &WqTitleBar::sig_norBtn_clicked, window, &QWidget::showNormal);
    connect(bar, &WqTitleBar::sig_closeBtn_clicked, window, &QWidget::close);
    return bar;
}

void WqTitleBar::initWidgets()
{
    ui->lineLbl->hide();
    if (isMac()) {
        ui->closeMacBtn->setStyleSheet(macButtonSheet("closeMacBtn", "mac_btn_close"));
        ui->minMacBtn->setStyleSheet(macButtonSheet("minMacBtn", "mac_btn_min"));
        ui->maxMacBtn->setStyleSheet(macButtonSheet("maxMacBtn", "mac_btn_max"));
        ui->norMacBtn->setStyleSheet(macButtonSheet("norMacBtn", "mac_btn_restore"));
    } else {
        ui->closeWinBtn->setStyleSheet(winButtonSheet("dark_btn_close"));
        ui->minWinBtn->setStyleSheet(winButtonSheet("dark_btn_min"));
        ui->maxWinBtn->setStyleSheet(winButtonSheet("dark_btn_max"));
        ui->norWinBtn->setStyleSheet(winButtonSheet("dark_btn_restore"));
    }
    for (QPushButton* button : findChildren<QPushButton*>()) {
        // Gives screen readers a name for each button, taken from its tooltip.
        button->setAccessibleName(button->toolTip());
    }
    // Only the buttons of the other style are hidden, not their strip, which setAlignType uses as
    // a spacer. setShowType touches just the buttons of the current style, so these stay hidden.
    for (QPushButton* unused :
         isMac() ? ui->winBtnWgt->findChildren<QPushButton*>() : ui->macBtnWgt->findChildren<QPushButton*>()) {
        unused->hide();
    }
}

void WqTitleBar::initConnect()
{
    // The style is read once here, and only the buttons of that style are connected.
    const bool mac = isMac();
    const auto tell = [this](QPushButton* button, void (WqTitleBar::*slot)()) {
        connect(button, &QPushButton::clicked, this, slot);
    };
    tell(mac ? ui->minMacBtn : ui->minWinBtn, &WqTitleBar::slot_minBtn_clicked);
    tell(mac ? ui->maxMacBtn : ui->maxWinBtn, &WqTitleBar::slot_maxBtn_clicked);
    tell(mac ? ui->norMacBtn : ui->norWinBtn, &WqTitleBar::slot_norBtn_clicked);
    tell(mac ? ui->closeMacBtn : ui->closeWinBtn, &WqTitleBar::slot_closeBtn_clicked);
}

void WqTitleBar::setShowType(TitleButtonType type)
{
    const bool mac = isMac();
    const ButtonSet set = buttonSet(type, WqCustomStyle::instance()->getTitleStyle());
    const auto show = [mac](QPushButton* button, bool visible) {
        button->setFixedSize(mac ? QSize(13, 13) : QSize(40, 40));
        button->setVisible(visible);
    };
    show(mac ? ui->minMacBtn : ui->minWinBtn, set.min);
    show(mac ? ui->maxMacBtn : ui->maxWinBtn, set.max);
    show(mac ? ui->norMacBtn : ui->norWinBtn, set.nor);
    show(mac ? ui->closeMacBtn : ui->closeWinBtn, set.close);
    if (mac) {
        ui->macBtnWgt->setFixedWidth(set.macWidth);
    }
    // On a Mac it balances the buttons on the left.
    ui->winBtnWgt->setFixedWidth(mac ? set.macWidth : set.winWidth);
    // The bar collapses at each change of type. A caller has to set the height afterwards, as
    // switchButtons does.
    setHeight(0);
    // The strip widths have just changed, so the spacer across from the buttons must be worked out
    // again.
    setAlignType(m_alignType);
    update();
}

void WqTitleBar::setAlignType(TitleAlignType align)
{
    m_alignType = align;
    // A value outside the enum is remembered but otherwise ignored, which keeps the index into
    // ALIGNMENTS within its three entries.
    if (align < TitleAlign_Left || align > TitleAlign_Right) {
        return;
    }
    // The strip on the buttons' far side keeps a centred title in the middle.
    QWidget* opposite = isMac() ? ui->winBtnWgt : ui->macBtnWgt;
    // setFixedWidth also sets the maximum, so maximumWidth returns the width given last. In the
    // Windows style with all four buttons the spacer becomes 190 wide for a centred or right
    // title, and 10 for a left one.
    opposite->setFixedWidth(align == TitleAlign_Left ? 10 : ui->winBtnWgt->maximumWidth());
    static const Qt::Alignment ALIGNMENTS[] = {Qt::AlignLeft | Qt::AlignVCenter, Qt::AlignCenter,
                                               Qt::AlignRight | Qt::AlignVCenter};
    ui->titleLbl->setAlignment(ALIGNMENTS[align]);
}

void WqTitleBar::setTitle(const QString& title)
{
    ui->titleLbl->setText(title);
}

void WqTitleBar::setHeight(int height)
{
    setFixedHeight(height);
}

void WqTitleBar::setTranslucentBackground(bool translucent)
{
    ui->titleBar_bg->setAttribute(Qt::WA_TranslucentBackground, translucent);
}

void WqTitleBar::slot_minBtn_clicked()
{
    emit sig_minBtn_clicked();
}

void WqTitleBar::switchButtons(TitleButtonType type)
{
    // setHeight fixes the height and with it the maximum, so this is the value set last. It must
    // be read before setShowType puts it to zero.
    const int height = maximumHeight();
    setShowType(type);
    setHeight(height);
}

void WqTitleBar::slot_maxBtn_clicked()
{
    // A maximized window offers restore in place of maximize; in the Mac style the minimize button
    // goes as well. The exchange comes first, so receivers of the signal find the bar in its new
    // state.
    switchButtons(isMac() ? TitleButton_NorClose : TitleButton_MinNorClose);
    emit sig_maxBtn_clicked();
}

void WqTitleBar::slot_norBtn_clicked()
{
    // Both styles return to the same three buttons, whatever set the bar was first given.
    switchButtons(TitleButton_MinMaxClose);
    emit sig_norBtn_clicked();
}

void WqTitleBar::slot_closeBtn_clicked()
{
    emit sig_closeBtn_clicked();
}
