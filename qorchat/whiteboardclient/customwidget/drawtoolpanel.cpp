/*
 * Builds the shape palette from one table. Each row of CHOICES ties a tool to its button, tooltip,
 * picture number and signal, so the constructor and iconOf() both just walk the table. A click
 * emits the row's signal, which in turn emits sig_acceptFormat; the panel doesn't remember what
 * was chosen.
 */
#include "whiteboardclient/customwidget/drawtoolpanel.h"

#include "whiteboardclient/entity/wqshapebase.h"

#include <QGridLayout>
#include <QToolButton>

namespace {

struct Choice
{
    const char* tool;
    const char* name;
    const char* tip;
    int picture;
    // A pointer to one of the panel's signals, so that a click can be wired to it without a
    // switch.
    void (DrawToolPanel::*chosen)();
};

// clang-format off
const Choice CHOICES[] = {
    {FigureType::Line,       "drawLineTbtn",      QT_TRANSLATE_NOOP("DrawToolPanel", "Line"),      2, &DrawToolPanel::sig_drawLineAction},
    {FigureType::Graffiti,   "drawGraffitiTbtn",  QT_TRANSLATE_NOOP("DrawToolPanel", "Free hand"), 1, &DrawToolPanel::sig_drawGraffitiAction},
    {FigureType::Rectangle,  "drawRectangleTbtn", QT_TRANSLATE_NOOP("DrawToolPanel", "Rectangle"), 3, &DrawToolPanel::sig_drawRectangleAction},
    {FigureType::Oval,       "drawOvalTbtn",      QT_TRANSLATE_NOOP("DrawToolPanel", "Oval"),      4, &DrawToolPanel::sig_drawOvalAction},
    {FigureType::Triangle,   "drawTriangleTbtn",  QT_TRANSLATE_NOOP("DrawToolPanel", "Triangle"),  5, &DrawToolPanel::sig_drawTriangleAction},
    {FigureType::ArrowSoild, "drawArrowTbtn",     QT_TRANSLATE_NOOP("DrawToolPanel", "Arrow"),     6, &DrawToolPanel::sig_drawArrow},
};
// clang-format on

constexpr int COLUMNS = 2;

} // namespace

DrawToolPanel::DrawToolPanel(QWidget* parent)
    : ToolPanel(parent)
{
    setObjectName("DrawToolPanel");
    auto* grid = new QGridLayout(this);
    grid->setContentsMargins(8, 8, 8, 8);
    grid->setSpacing(4);
    for (const Choice& choice : CHOICES) {
        auto* button = new QToolButton(this);
        button->setObjectName(choice.name);
        button->setToolTip(tr(choice.tip));
        button->setAccessibleName(button->toolTip());
        button->setIcon(iconOf(choice.tool));
        button->setIconSize({20, 20});
        button->setFixedSize(36, 36);
        // Both positions are worked out before the button is added, so count() is the number of
        // buttons already there: the fifth one sees 4 and goes to row 2, column 0.
        grid->addWidget(button, grid->count() / COLUMNS, grid->count() % COLUMNS);
        connect(button, &QToolButton::clicked, this, choice.chosen);
        // Signal to signal, and made before anyone outside can connect: over direct connections,
        // listeners of sig_acceptFormat run ahead of those of the shape's own signal.
        connect(this, choice.chosen, this, &DrawToolPanel::sig_acceptFormat);
    }
}

QIcon DrawToolPanel::iconOf(const QString& tool)
{
    for (const Choice& choice : CHOICES) {
        if (tool == choice.tool) {
            return QIcon(QString(":/img/toolbar/Whiteboard_Drawing%1.svg").arg(choice.picture));
        }
    }
    return {};
}
