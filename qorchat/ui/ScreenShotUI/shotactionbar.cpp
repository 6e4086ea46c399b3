/*
 * Builds the strip of buttons beside a chosen region and passes on what is clicked there. Tool,
 * width, text size and colour go straight to the canvas, while save, exit and ok leave as the
 * bar's own signals for its owner. The id of a tool button in its group is the canvas's draw type,
 * so a click needs no table to find the tool. The second row comes into view with the first tool
 * click after a reset. The bar shows its starting width, text size and colour without sending them
 * to the canvas, which hears only of changes.
 */
#include "ui/ScreenShotUI/shotactionbar.h"

#include "ui/CustomUI/wqiconbtn.h"
#include "ui/ScreenShotUI/drawlabel.h"
#include "ui/ScreenShotUI/screenshot.h"

#include <QButtonGroup>
#include <QComboBox>
#include <QGridLayout>
#include <QListView>
#include <QPainter>
#include <QStackedWidget>
#include <QToolButton>

namespace {

constexpr int ROW_HEIGHT = 44;
constexpr int GAP = 6;
constexpr int PEN_WIDTHS[] = {1, 3, 5};
// In pixels, and in the order of the entries Big, Middle and Small in makeTextSizes, whose index
// picks from here. Change both together.
constexpr int TEXT_SIZES[] = {32, 24, 16};

struct Colour
{
    // Red, green and blue only. QColor built from such a value ignores the alpha byte and is
    // opaque.
    QRgb value;
    // Only marked for translation here. makeColours translates it at run time in the same
    // "ScreenShot" context.
    const char* name;
};

constexpr Colour COLOURS[] = {
    {0x000000, QT_TRANSLATE_NOOP("ScreenShot", "Black")},
    {0x7d7d7d, QT_TRANSLATE_NOOP("ScreenShot", "Gray")},
    {0xaa0000, QT_TRANSLATE_NOOP("ScreenShot", "Dark red")},
    {0xffbb00, QT_TRANSLATE_NOOP("ScreenShot", "Amber")},
    {0x00aa00, QT_TRANSLATE_NOOP("ScreenShot", "Green")},
    {0x00007f, QT_TRANSLATE_NOOP("ScreenShot", "Dark blue")},
    {0xff00ff, QT_TRANSLATE_NOOP("ScreenShot", "Magenta")},
    {0x0071ff, QT_TRANSLATE_NOOP("ScreenShot", "Azure")},
    {0xffffff, QT_TRANSLATE_NOOP("ScreenShot", "White")},
    {0xc1c1c1, QT_TRANSLATE_NOOP("ScreenShot", "Silver")},
    {0xff0000, QT_TRANSLATE_NOOP("ScreenShot", "Red")},
    {0xffff7f, QT_TRANSLATE_NOOP("ScreenShot", "Light yellow")},
    {0x00ff00, QT_TRANSLATE_NOOP("ScreenShot", "Light green")},
    {0x0000ff, QT_TRANSLATE_NOOP("ScreenShot", "Blue")},
    {0xff007f, QT_TRANSLATE_NOOP("ScreenShot", "Pink")},
    {0x00aaff, QT_TRANSLATE_NOOP("ScreenShot", "Sky blue")},
};
// The sixteen colours fill two rows, as high together as the swatch of the current colour. A
// seventeenth would start a third row, for which the panel's fixed height has no room.
constexpr int COLOURS_IN_ROW = 8;

QBoxLayout* rowIn(QWidget* widget, int margin)
{
    auto* const row = new QHBoxLayout(widget);
    row->setContentsMargins(margin, 0, margin, 0);
    row->setSpacing(4);
    return row;
}

// The frame has no parent yet; the layout it is added to gives it one, and with that an owner.
QWidget* panel(const char* name)
{
    auto* const frame = new QFrame;
    frame->setObjectName(name);
    frame->setFixedHeight(ROW_HEIGHT);
    return frame;
}

void paintSwatch(QWidget* swatch, const QColor& colour)
{
    swatch->setStyleSheet("background: " + colour.name() + "; border: 1px solid #a9b0bd; border-radius: 3px;");
}

// Draws on 64 by 64 pixels at four times the given radius, and the icon is scaled down when shown.
// Width 1 arrives as radius 3 and gives a dot 24 pixels across, width 5 as radius 7 and gives 56.
// A radius above 8 would be cut off at the edges.
QIcon dot(int radius)
{
    QPixmap picture(64, 64);
    picture.fill(Qt::transparent);
    QPainter painter(&picture);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(Qt::NoPen);
    painter.setBrush(QColor("#5b6577"));
    painter.drawEllipse({32, 32}, 4 * radius, 4 * radius);
    return picture;
}

} // namespace

ShotActionBar::ShotActionBar(DrawLabel* canvas, QWidget* parent)
    : QWidget(parent)
    , m_canvas(canvas)
    , m_rows(new QVBoxLayout(this))
    , m_tools(new QButtonGroup(this))
    , m_sizes(new QStackedWidget)
    , m_palette(panel("shotPalette"))
{
    setObjectName("wdg_action");
    setCursor(Qt::ArrowCursor);
    // The order of the pages counts: the click handler below picks 0 for widths and 1 for text
    // sizes.
    m_sizes->addWidget(makeWidths());
    m_sizes->addWidget(makeTextSizes());
    QBoxLayout* const row = rowIn(m_palette, 8);
    row->addWidget(m_sizes);
    row->addStretch();
    row->addWidget(makeColours());

    m_rows->setContentsMargins(0, GAP, 0, GAP);
    m_rows->setSpacing(GAP);
    m_rows->addWidget(makeTools());
    m_rows->addWidget(m_palette);
    // Takes up the room of the palette while that is hidden, so that the tools stay at the edge
    // where the layout begins.
    m_rows->addStretch();
    // Room for both rows and three gaps, 2 * 44 + 3 * 6 = 106 pixels, is kept even while the
    // palette is hidden, so placeBeside gets the same height either way. The width must be taken
    // while the palette still counts, since layouts leave hidden widgets out of their size hint.
    setFixedSize(sizeHint().width(), 2 * ROW_HEIGHT + 3 * GAP);

    connect(m_tools, &QButtonGroup::idClicked, this, [this](int type) {
        m_canvas->setDrawType(static_cast<DrawLabel::DrawType>(type));
        m_sizes->setCurrentIndex(type == DrawLabel::Text ? 1 : 0);
        m_palette->show();
    });
}

QWidget* ShotActionBar::makeTools()
{
    QWidget* const tools = panel("shotTools");
    QBoxLayout* const row = rowIn(tools, 8);
    const auto add = [row](const char* name, WqIconBtnType kind, const QString& tip) {
        auto* const button = new WqIconBtn;
        button->setObjectName(name);
        button->setBtnType(kind);
        // Added to the sheet the button already has; setting the padding alone would replace that.
        button->setStyleSheet(button->styleSheet() + "QPushButton { padding: 5px; }");
        button->setFixedSize(30, 30);
        button->setToolTip(tip);
        button->setAccessibleName(tip);
        row->addWidget(button);
        return button;
    };
    m_tools->addButton(add("pBtn_rectange", IconBtn_ScreenShot_Rect, ScreenShot::tr("rectangle")),
                       DrawLabel::Rectangle);
    m_tools->addButton(add("pBtn_ellipse", IconBtn_ScreenShot_Ellipse, ScreenShot::tr("ellipse")), DrawLabel::Ellipse);
    m_tools->addButton(add("pBtn_boult", IconBtn_ScreenShot_Line, ScreenShot::tr("Line")), DrawLabel::Arrow);
    m_tools->addButton(add("pBtn_brush", IconBtn_ScreenShot_Pen, ScreenShot::tr("brush")), DrawLabel::Brush);
    m_tools->addButton(add("pBtn_font", IconBtn_ScreenShot_Font, ScreenShot::tr("pen")), DrawLabel::Text);
    // Only the tools are in the group and stay pressed. Undo, save, exit and ok are made outside
    // it and remain plain push buttons.
    for (QAbstractButton* tool : m_tools->buttons()) {
        tool->setCheckable(true);
    }
    row->addSpacing(12);

    QPushButton* const undo = add("pBtn_revocation", IconBtn_ScreenShot_Previous, ScreenShot::tr("revocation"));
    undo->setShortcut(QKeySequence("Ctrl+S"));
    connect(undo, &QPushButton::clicked, m_canvas, &DrawLabel::revokePaint);
    connect(m_canvas, &DrawLabel::sig_drawInfoCountChange, undo, [undo](int count) { undo->setEnabled(count > 0); });
    connect(add("pBtn_save", IconBtn_ScreenShot_Save, ScreenShot::tr("save")), &QPushButton::clicked, this,
            &ShotActionBar::sig_save);
    connect(add("pBtn_exit", IconBtn_ScreenShot_Close, ScreenShot::tr("exit")), &QPushButton::clicked, this,
            &ShotActionBar::sig_exit);
    connect(add("pBtn_ok", IconBtn_ScreenShot_Ok, ScreenShot::tr("Ok")), &QPushButton::clicked, this,
            &ShotActionBar::sig_ok);
    return tools;
}

QWidget* ShotActionBar::makeWidths()
{
    auto* const page = new QWidget;
    QBoxLayout* const row = rowIn(page, 0);
    for (const int width : PEN_WIDTHS) {
        auto* const button = new QToolButton;
        // The number and the check mark below are read from the layout before this button joins
        // it: the first finds it empty, is called radioBtn_1 and starts checked.
        button->setObjectName(QString("radioBtn_%1").arg(row->count() + 1));
        button->setAccessibleName(QString("%1 px").arg(width));
        button->setIcon(dot(width + 2));
        button->setFixedSize(30, 30);
        // A click leaves the keyboard focus where it was.
        button->setFocusPolicy(Qt::NoFocus);
        button->setCheckable(true);
        button->setAutoExclusive(true);
        button->setChecked(row->isEmpty());
        connect(button, &QToolButton::clicked, this, [this, width] { m_canvas->setPenWidth(width); });
        row->addWidget(button);
    }
    return page;
}

QWidget* ShotActionBar::makeTextSizes()
{
    auto* const sizes = new QComboBox;
    sizes->setObjectName("comboBox");
    sizes->setView(new QListView);
    sizes->addItems({ScreenShot::tr("Big"), ScreenShot::tr("Middle"), ScreenShot::tr("Small")});
    sizes->setFocusPolicy(Qt::NoFocus);
    // Connected after the entries are in, because adding the first one already changes the index
    // from -1 to 0.
    connect(sizes, qOverload<int>(&QComboBox::currentIndexChanged), this, [this](int index) {
        QFont font;
        font.setPixelSize(TEXT_SIZES[qMax(0, index)]);
        m_canvas->setFontSize(font);
    });
    auto* const page = new QWidget;
    rowIn(page, 0)->addWidget(sizes);
    return page;
}

QWidget* ShotActionBar::makeColours()
{
    auto* const colours = new QWidget;
    auto* const grid = new QGridLayout(colours);
    grid->setContentsMargins(0, 7, 0, 7);
    grid->setSpacing(2);
    auto* const current = new QFrame;
    current->setFixedSize(30, 30);
    paintSwatch(current, Qt::red);
    grid->addWidget(current, 0, 0, 2, 1);
    grid->setColumnMinimumWidth(0, 36);
    for (const auto& [value, name] : COLOURS) {
        const QColor colour(value);
        auto* const swatch = new QToolButton;
        swatch->setObjectName("swatch_" + colour.name().mid(1));
        swatch->setAccessibleName(ScreenShot::tr(name));
        swatch->setFixedSize(14, 14);
        swatch->setFocusPolicy(Qt::NoFocus);
        paintSwatch(swatch, colour);
        connect(swatch, &QToolButton::clicked, this, [this, current, colour] {
            paintSwatch(current, colour);
            m_canvas->setPenColor(colour);
        });
        // For the first swatch the grid holds one item, so place 0 goes to row 0, column 1. For
        // the ninth it holds nine, so place 8 goes to row 1, column 1. Column 0 belongs to the
        // current colour.
        const int place = grid->count() - 1; // The first one shows the current colour.
        grid->addWidget(swatch, place / COLOURS_IN_ROW, place % COLOURS_IN_ROW + 1);
    }
    return colours;
}

// Needs a parent, and a region in the parent's coordinates. With a bar 106 high in a parent 1080
// high, a region whose bottom is 900 gets the bar at 901. One reaching from 200 to 1000 gets it
// above, at 94. One from 50 to 1000 leaves room on neither side, and the bar starts at the
// region's own top.
void ShotActionBar::placeBeside(const QRect& region)
{
    const QSize screen = parentWidget()->size();
    const bool fitsBelow = region.bottom() + height() < screen.height();
    const bool isAbove = !fitsBelow && region.top() >= height();
    const int flushRight = region.right() + 1 - width();
    // Above the region the rows are turned round, so the tools stay next to it and the palette
    // opens on the far side.
    m_rows->setDirection(isAbove ? QBoxLayout::BottomToTop : QBoxLayout::TopToBottom);
    // The right edges are aligned unless that would put the bar's left edge nearer to the parent's
    // than one bar width; then the left edges are. For a bar 400 wide and a region from 100 to
    // 299, flushRight is -100, so the bar starts at 100. The outer qMin keeps it from running out
    // on the right.
    move(qMin(flushRight < width() ? region.left() : flushRight, screen.width() - width()),
         fitsBelow ? region.bottom() + 1 : region.top() - (isAbove ? height() : 0));
}

void ShotActionBar::reset()
{
    m_palette->hide();
    if (QAbstractButton* tool = m_tools->checkedButton()) {
        // An exclusive group doesn't let its checked button be unchecked, so the rule is lifted
        // for a moment. Unchecking this way sends no idClicked, so the canvas isn't told.
        m_tools->setExclusive(false);
        tool->setChecked(false);
        m_tools->setExclusive(true);
    }
}
