/*
 * Builds three groups of controls from constant tables and marks in each the value that the pen
 * has at that moment. A choice takes one path: the handler copies the pen from
 * WqWhiteBoardContext, changes one field, stores the copy, then emits the signal for that field
 * and last sig_formatAccepted. Colours travel as an index into SWATCHES, from which
 * wb_common_color derives name, icon and value; weights and font sizes travel as plain numbers.
 */
#include "whiteboardclient/customwidget/formattoolpanel.h"

#include "whiteboardclient/wqwhiteboardcontext.h"

#include <QComboBox>
#include <QGridLayout>
#include <QLabel>
#include <QListView>
#include <QToolButton>

namespace {

struct Swatch
{
    const char* button;
    const char* name; ///< Also that of its picture.
    const char* value;
};

// The position of a row is the colour's index in the pen, so moving a row changes what a stored
// index means. Black must stay first: it is the fallback for an index out of range.
constexpr Swatch SWATCHES[] = {
    {"blackTbtn", QT_TRANSLATE_NOOP("FormatToolPanel", "black"), "#000000"},
    {"brownTbtn", QT_TRANSLATE_NOOP("FormatToolPanel", "brown"), "#522100"},
    {"darkGreenTbtn", QT_TRANSLATE_NOOP("FormatToolPanel", "Dark green"), "#00A48A"},
    {"grassGreenTbtn", QT_TRANSLATE_NOOP("FormatToolPanel", "Grass green"), "#23C400"},
    {"grayTbtn", QT_TRANSLATE_NOOP("FormatToolPanel", "gray"), "#787878"},
    {"jadeGreenTbtn", QT_TRANSLATE_NOOP("FormatToolPanel", "Jade green"), "#44D7B6"},
    {"orangeTbtn", QT_TRANSLATE_NOOP("FormatToolPanel", "orange"), "#FF6600"},
    {"pinkTbtn", QT_TRANSLATE_NOOP("FormatToolPanel", "pink"), "#FF0069"},
    {"purpleTbtn", QT_TRANSLATE_NOOP("FormatToolPanel", "purple"), "#6A00B5"},
    {"redTbtn", QT_TRANSLATE_NOOP("FormatToolPanel", "red"), "#FF0000"},
    {"sapphireBlueTbtn", QT_TRANSLATE_NOOP("FormatToolPanel", "Sapphire blue"), "#0091FF"},
    {"skinTbtn", QT_TRANSLATE_NOOP("FormatToolPanel", "Skin colour"), "#FDC199"},
    {"skyBlueTbtn", QT_TRANSLATE_NOOP("FormatToolPanel", "Sky blue"), "#00B7FF"},
    {"ultramarineTbtn", QT_TRANSLATE_NOOP("FormatToolPanel", "Ultramarine"), "#0044FF"},
    {"whiteTbtn", QT_TRANSLATE_NOOP("FormatToolPanel", "white"), "#FFFFFF"},
    {"yellowTbtn", QT_TRANSLATE_NOOP("FormatToolPanel", "yellow"), "#FFBB00"},
};
constexpr int SWATCH_COUNT = std::size(SWATCHES);
constexpr int COLUMNS = 4;
constexpr int WEIGHTS[] = {1, 3, 5, 8};
constexpr int FONT_SIZES[] = {12, 16, 24, 32};

// Value is deduced from both arguments, so the type of the field and that of the value must agree.
// The pen is written back whole, which keeps its other fields as they were.
template<class Value>
void changePen(Value WB_CURRENT_PEN_SETTINGS::* field, const Value& value)
{
    WB_CURRENT_PEN_SETTINGS pen = WqWhiteBoardContext::Instance()->curPenSettings();
    pen.*field = value;
    WqWhiteBoardContext::Instance()->setCurPenSettings(pen);
}

// The button has no parent yet. The panel becomes its parent when the layout that holds it is
// added to the panel's own.
QToolButton* newChoice(const QString& name, const QString& tip, const QIcon& icon, bool isChosen)
{
    auto* button = new QToolButton;
    button->setObjectName(name);
    button->setToolTip(tip);
    button->setAccessibleName(tip);
    button->setIcon(icon);
    button->setFixedSize(40, 32);
    button->setCheckable(true);
    button->setChecked(isChosen);
    return button;
}

} // namespace

// index is declared first among the members, and so is set before the others read it. With sixteen
// rows, 15 gives yellow, while 16 and -1 give 0, black. The icon's path takes the untranslated
// text, so it is the same in every language.
FormatToolPanel::wb_common_color::wb_common_color(int wanted)
    : index(wanted >= 0 && wanted < SWATCH_COUNT ? wanted : 0)
    , name(tr(SWATCHES[index].name))
    , icon(QString("://img/toolbar/colors/%1.svg").arg(SWATCHES[index].name))
    , color(SWATCHES[index].value)
{
}

FormatToolPanel::FormatToolPanel(QWidget* parent)
    : ToolPanel(parent)
{
    setObjectName("FormatToolPanel");
    const WB_CURRENT_PEN_SETTINGS pen = WqWhiteBoardContext::Instance()->curPenSettings();
    auto* column = new QVBoxLayout(this);
    column->setContentsMargins(12, 12, 12, 12);
    column->setSpacing(8);
    column->addLayout(createColors(pen.color.index));
    column->addWidget(new QLabel(tr("font weight")));
    column->addLayout(createWeights(pen.weight));
    column->addLayout(createFontSizes(pen.fontSize));
}

QLayout* FormatToolPanel::createColors(int chosen)
{
    auto* grid = new QGridLayout;
    grid->setSpacing(4);
    for (int index = 0; index < SWATCH_COUNT; ++index) {
        const wb_common_color color(index);
        QToolButton* button = newChoice(SWATCHES[index].button, color.name, color.icon, index == chosen);
        button->setIconSize({20, 20});
        connect(button, &QToolButton::clicked, this, [this, index] { slot_obtainClickedColor(index); });
        // Index 5 goes to row 1, column 1.
        grid->addWidget(button, index / COLUMNS, index % COLUMNS);
    }
    return grid;
}

QLayout* FormatToolPanel::createWeights(int chosen)
{
    auto* row = new QHBoxLayout;
    row->setSpacing(4);
    for (const int weight : WEIGHTS) {
        // The names count from 1 in the order of WEIGHTS: weight 5 is third and gets weight_3_TBtn
        // and Whiteboard_line3.svg. A pen weight that isn't in the table leaves all the buttons
        // unchecked.
        const int number = row->count() + 1;
        QToolButton* button = newChoice(QString("weight_%1_TBtn").arg(number), tr("%1px").arg(weight),
                                        QIcon(QString(":/img/Whiteboard_line%1.svg").arg(number)), weight == chosen);
        button->setIconSize({27, 16});
        connect(button, &QToolButton::clicked, this, [this, weight] { chooseWeight(weight); });
        row->addWidget(button);
    }
    return row;
}

QLayout* FormatToolPanel::createFontSizes(int chosen)
{
    auto* sizes = new QComboBox;
    sizes->setObjectName("fontSizeCbb");
    sizes->setView(new QListView);
    for (const int size : FONT_SIZES) {
        sizes->addItem(tr("%1px").arg(size), size);
    }
    // findData() gives -1 for a size that isn't offered, and the box then shows no choice.
    sizes->setCurrentIndex(sizes->findData(chosen));
    // activated comes from the user's choice alone, not from setCurrentIndex(). The rows were
    // added in the order of FONT_SIZES, so row 2 is 24.
    connect(sizes, qOverload<int>(&QComboBox::activated), this, [this](int row) { chooseFontSize(FONT_SIZES[row]); });

    auto* label = new QLabel(tr("font "));
    label->setObjectName("fontsizeLbl");
    label->setBuddy(sizes);
    auto* row = new QHBoxLayout;
    row->addWidget(label);
    row->addWidget(sizes, 1);
    return row;
}

// btnID is a row of SWATCHES, 9 for red. One out of range stores and announces black.
void FormatToolPanel::slot_obtainClickedColor(int btnID)
{
    const wb_common_color color(btnID);
    changePen(&WB_CURRENT_PEN_SETTINGS::color, color);
    emit sig_penColorSelect(color);
    emit sig_formatAccepted();
}

void FormatToolPanel::chooseWeight(int weight)
{
    changePen(&WB_CURRENT_PEN_SETTINGS::weight, weight);
    emit sig_penWeightSelect(weight);
    emit sig_formatAccepted();
}

void FormatToolPanel::chooseFontSize(int fontSize)
{
    changePen(&WB_CURRENT_PEN_SETTINGS::fontSize, fontSize);
    emit sig_penFontSizeSelect(fontSize);
    emit sig_formatAccepted();
}
