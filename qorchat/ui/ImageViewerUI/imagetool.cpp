/*
 * Builds a row of icon buttons and connects each to a signal of the bar. The bar decides nothing
 * about the picture: its owner sets the scale text and which buttons can be used. The buttons
 * stand in the order of the addButton() calls, and the setters rely on the pointers that the
 * constructor keeps.
 */
#include "ui/ImageViewerUI/imagetool.h"

#include "ui/CustomUI/wqcustomstyle.h"

#include <QHBoxLayout>
#include <QLabel>
#include <QPushButton>

namespace {

constexpr int ICON = 18;
constexpr QRgb DISABLED = 0x7d828c;

QIcon lightIcon(const QString& path)
{
    QIcon icon = WqCustomStyle::getColouredIcon(path, Qt::white, ICON);
    // Without a pixmap of its own for the disabled state, Qt would derive one from the white icon.
    icon.addPixmap(WqCustomStyle::getColouredIcon(path, DISABLED, ICON).pixmap(ICON), QIcon::Disabled);
    return icon;
}

} // namespace

// Takes a pointer to any of the bar's signals. clicked(bool) hands its state to
// sig_onImgScreeenFull(bool), while signals without a parameter drop it. The widget's layout must
// exist before the first call, as the button is added to it.
template<class Signal>
QPushButton* ImageTool::addButton(const char* name, const QString& icon, const QString& tip, Signal signal)
{
    auto* const button = new QPushButton;
    button->setObjectName(name);
    button->setIcon(lightIcon(icon));
    button->setIconSize({ICON, ICON});
    button->setFixedSize(44, 40);
    button->setToolTip(tip);
    button->setAccessibleName(tip);
    // A click leaves the keyboard focus where it is; the Tab key still reaches the button.
    button->setFocusPolicy(Qt::TabFocus);
    connect(button, &QPushButton::clicked, this, signal);
    layout()->addWidget(button);
    return button;
}

ImageTool::ImageTool(QWidget* parent)
    : QFrame(parent)
{
    setObjectName("ImageTool");
    auto* const row = new QHBoxLayout(this);
    row->setContentsMargins(8, 4, 8, 4);
    row->setSpacing(4);
    const QString icons = ":/Icon/QrcFile/Icon/icon_%1_normal.svg";
    m_left = addButton("left", ":/DStyle/QrcFile/DStyle/go-previous_12px.svg", tr("Previous"), &ImageTool::sig_left);
    m_right = addButton("right", ":/DStyle/QrcFile/DStyle/go-next_12px.svg", tr("Next"), &ImageTool::sig_right);
    row->addSpacing(16);
    addButton("btnImgRestore", icons.arg("1_1"), tr("restore"), &ImageTool::sig_onImgRestore);
    addButton("btnImgScale", icons.arg("narrow"), tr("scale"), &ImageTool::sig_onImgScale);
    m_scale = new QLabel(this);
    m_scale->setObjectName("labImgScale");
    m_scale->hide();
    row->addWidget(m_scale);
    addButton("btnImgExpand", icons.arg("enlarge"), tr("expand"), &ImageTool::sig_onImgExpand);
    m_fullScreen =
        addButton("btnImgScreenfull", icons.arg("fullscreen"), tr("Full screen"), &ImageTool::sig_onImgScreeenFull);
    m_rotate = addButton("btnImgRotate", icons.arg("rotate"), tr("rotate"), &ImageTool::sig_onImgRotate);
    row->addSpacing(16);
    m_save = addButton("btnImgSave", icons.arg("save"), tr("save"), &ImageTool::sig_onImgSave);

    m_fullScreen->setCheckable(true);
    // toggled() also comes when the state is set by setFullScreenBtnChecked(), so the tip follows
    // in either case.
    connect(m_fullScreen, &QPushButton::toggled, this,
            [this](bool isFull) { m_fullScreen->setToolTip(isFull ? tr("restore") : tr("Full screen")); });
    adjustSize();
}

void ImageTool::setImgScale(int percent)
{
    // Only "%1" is replaced; the second sign stays, so 50 is shown as "50%".
    m_scale->setText(QString("%1%").arg(percent));
}

void ImageTool::setBtnsEnable(bool enable)
{
    // Reaches every button in the bar, including rotate and save. A caller that wants one of those
    // in another state must set it after this call.
    for (QPushButton* button : findChildren<QPushButton*>()) {
        // These two depend on the place in the list, not on whether a picture has been loaded.
        if (button != m_left && button != m_right) {
            button->setEnabled(enable);
        }
    }
}

void ImageTool::setImgIsRotate(bool enable)
{
    m_rotate->setEnabled(enable);
}

void ImageTool::setSaveBtnEnable(bool enable)
{
    m_save->setEnabled(enable);
}

void ImageTool::setLeftBtnEnable(bool enable)
{
    m_left->setEnabled(enable);
}

void ImageTool::setRightBtnEnable(bool enable)
{
    m_right->setEnabled(enable);
}

void ImageTool::setFullScreenBtnChecked(bool checked)
{
    // Sends nothing to the owner, because the bar's signal hangs on clicked(), which setChecked()
    // doesn't emit.
    m_fullScreen->setChecked(checked);
}
