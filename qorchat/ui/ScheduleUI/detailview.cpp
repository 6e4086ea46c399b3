/*
 * Builds the scrolling page of captioned rows, a searchable block of member tiles and a foldable
 * section from which the conference views are composed. A derived view names its parts through the
 * constructor, puts them together with the row helpers and hands them to setRows(). After that,
 * beginShowing() resets the search and the scroll position when the record changes, and
 * showMembers() fills the tiles. The height of the member list is fixed, so fitMembers() works it
 * out again after each filling and each resize.
 */
#include "ui/ScheduleUI/detailview.h"

#include "common/wqappcontext.h"
#include "common/wqconnectmanager.h"
#include "common/wqdatatmanager.h"
#include "ui/CommonUI/form.h"
#include "ui/CustomUI/elidedlabel.h"
#include "ui/CustomUI/wqinputlineedit.h"
#include "ui/CustomUI/wqmsgtip.h"
#include "ui/PopupUI/personinfoview.h"
#include "ui/SelectPersonUI/pickerdialog.h"
#include "ui/SelectPersonUI/selectedpersonlistview.h"

#include <QClipboard>
#include <QGuiApplication>
#include <QPushButton>
#include <QScrollBar>

namespace {

// Used for the side margins of the rows and again in fitMembers() to find the width left for
// tiles, so both change together.
constexpr int MARGIN = 24;
constexpr QSize TILE(180, 36);
constexpr int MOST_TILE_ROWS = 4;

QLabel* captionLabel(const QString& words)
{
    QLabel* label = Form::label("", words, "caption");
    label->setWordWrap(true);
    // The same width for each caption puts the values in one column; with only a minimum height, a
    // wrapped caption can still grow downwards.
    label->setFixedWidth(DetailView::CAPTION_WIDTH);
    label->setMinimumHeight(DetailView::ROW_HEIGHT);
    return label;
}

// Makes a new object, so the icon and remark set here don't reach the caller's record. The device
// checks come first: a telephone or room device gets its symbol even if its id is also found among
// the known persons.
WqUserPointer tileOf(const WqPerson& person)
{
    const auto tile = WqUserPointer::create(person);
    if (person.getEndpointType() == "PSTN") {
        tile->setLocalPath(":/Icon/QrcFile/Icon/icon_telephoneset.svg");
    } else if (person.getEndpointType() == "H323_SIP" || person.getType() == "ENDPOINT") {
        tile->setLocalPath(":/Icon/QrcFile/Icon/icon-equipment.png");
    } else if (const WqUserPointer known = appContext()->getPersonByID(person.getId())) {
        tile->setRemarkName(known->getRemarkName());
        tile->setLocalPath(known->getLocalPath());
    }
    return tile;
}

} // namespace

DetailView::DetailView(const char* name, const char* searchName, const char* listName)
    : m_search(Form::named<WqInputLineEdit>(searchName))
    , m_members(Form::named<SelectedPersonListView>(listName))
{
    setObjectName(name);
    setFrameStyle(QFrame::NoFrame);
    setWidgetResizable(true);
    setFocusPolicy(Qt::NoFocus);
    setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    m_search->setPlaceholderText(tr("Search"));
    m_search->setAccessibleName(tr("Search"));
    m_search->setFixedSize(160, ROW_HEIGHT);
    m_members->setIsShowDeleteBtn(false);
    m_members->setItemFixedSize(TILE);
    connect(m_search, &QLineEdit::textChanged, m_members, &SelectedPersonListView::setFilterText);
    connect(m_members, &SelectedPersonListView::sig_unCheckedPerson, this, [](const WqUserPointer& person) {
        // Guests are left out: their tiles open no personal details.
        if (person->getRegUserType() != "guest") {
            emit WqConnectManager::Instance()->sig_showPersonInfoView(PersonInfoView::Other, person);
        }
    });
}

void DetailView::setRows(const QList<QWidget*>& rows)
{
    QWidget* contents = Form::column(rows + QList<QWidget*>{nullptr}, 4);
    contents->setObjectName("detailRows");
    contents->layout()->setContentsMargins(MARGIN, 12, MARGIN, 12);
    // The scroll area owns this widget and deletes the one it replaces. The search field and the
    // member list live inside it once membersBlock() has placed them, so replacing it would
    // destroy them.
    setWidget(contents);
}

void DetailView::beginShowing(const QString& id)
{
    // The new id is stored and the old one compared in one step. Showing the same record again, as
    // after a refresh, leaves the user's search and scroll position alone.
    if (std::exchange(m_shownId, id) != id) {
        m_search->clear();
        verticalScrollBar()->setValue(0);
    }
}

ElidedLabel* DetailView::valueLabel(const char* name)
{
    return Form::named<ElidedLabel>(name);
}

QWidget* DetailView::row(const QString& caption, QWidget* value)
{
    QWidget* line = Form::row({captionLabel(caption), value});
    static_cast<QBoxLayout*>(line->layout())->setStretchFactor(value, 1);
    return line;
}

QWidget* DetailView::block(const QString& caption, QWidget* value)
{
    QWidget* line = row(caption, value);
    // Item 0 is the caption, as row() puts it first; without this it would be centred beside a
    // tall value.
    line->layout()->itemAt(0)->setAlignment(Qt::AlignTop);
    return line;
}

QAbstractButton* DetailView::iconButton(const char* name, const QString& icon, const QString& toolTip)
{
    auto* button = Form::named<QPushButton>(name);
    button->setProperty("role", "icon");
    button->setIcon(QIcon(icon));
    button->setToolTip(toolTip);
    button->setAccessibleName(toolTip);
    button->setFixedSize(ROW_HEIGHT, ROW_HEIGHT);
    // Reached with the Tab key, but a click doesn't take the focus from where it was.
    button->setFocusPolicy(Qt::TabFocus);
    return button;
}

void DetailView::scrollTo(QScrollArea* area, QWidget* part)
{
    // Each level of layouts asks the next one to follow.
    for (const QWidget* level = part; level; level = level->parentWidget()) {
        // A layout that has changed only posts a request to its parent, so each round carries the
        // new sizes one level up. Without these rounds the scrolling would use the geometry from
        // before the unfolding.
        QCoreApplication::sendPostedEvents(nullptr, QEvent::LayoutRequest);
    }
    area->ensureWidgetVisible(part, 0, 16);
}

QWidget* DetailView::copyable(QLabel* number, const char* buttonName)
{
    number->setTextInteractionFlags(Qt::TextSelectableByMouse);
    QAbstractButton* copy = iconButton(buttonName, ":/Icon/QrcFile/Icon/icon_copynum.svg", tr("Copy"));
    // The text is read at the click, so the button copies whatever number the label shows by then.
    // The label is also the context, which ends the connection with it.
    connect(copy, &QAbstractButton::clicked, number, [number] {
        QGuiApplication::clipboard()->setText(number->text());
        WqMsgTip::instance()->addMsgTip(tr("Copied to clipboard"));
    });
    return Form::row({number, copy, nullptr}, 4);
}

// Moves the view's only search field and member list into the block, so a view can have just one
// such block.
QWidget* DetailView::membersBlock(const QString& caption, const QList<QWidget*>& buttons)
{
    QLabel* heading = Form::label("", caption, "caption");
    m_members->setAccessibleName(caption);
    QWidget* head = Form::row(QList<QWidget*>{heading, nullptr} + buttons + QList<QWidget*>{m_search});
    QWidget* all = Form::column({head, PickerDialog::framed(m_members)});
    all->layout()->setContentsMargins(0, 8, 0, 8);
    all->setSizePolicy(QSizePolicy::Preferred, QSizePolicy::Fixed);
    return all;
}

QWidget* DetailView::advancedOptions(const char* name, QWidget* body)
{
    auto* head = Form::text<QPushButton>(name, QObject::tr("Advanced options"));
    head->setProperty("role", "fold");
    head->setLayoutDirection(Qt::RightToLeft); // The arrow follows the words.
    head->setCursor(Qt::PointingHandCursor);
    head->setFixedHeight(ROW_HEIGHT);
    head->setCheckable(true);
    QIcon arrow(":/Basic/QrcFile/Basic/treeclose.svg");
    // The second picture belongs to the checked state, so the arrow turns by itself when the
    // button is toggled.
    arrow.addFile(":/Basic/QrcFile/Basic/icon_arrow_down.svg", {}, QIcon::Normal, QIcon::On);
    head->setIcon(arrow);
    head->setIconSize({12, 12});
    QWidget* all = Form::column({Form::row({head, nullptr}), body}, 0);
    body->hide();
    connect(head, &QAbstractButton::toggled, this, [this, body](bool unfolds) {
        body->setVisible(unfolds);
        if (unfolds) {
            scrollTo(this, body);
        }
    });
    return all;
}

void DetailView::showMembers(const QList<WqPerson>& people, const QString& ownerId)
{
    QList<WqAddressBookPtr> tiles;
    QSet<QString> listed;
    for (const WqPerson& person : people) {
        // People are listed once per id, but those without an id are all kept, as they can't be
        // told apart. With the ids A, B, empty, A, empty and the owner B, the tiles are B, A and
        // the two without an id.
        if (person.getId().isEmpty() || !listed.contains(person.getId())) {
            listed.insert(person.getId());
            tiles.insert(!ownerId.isEmpty() && person.getId() == ownerId ? 0 : tiles.size(), tileOf(person));
        }
    }
    m_members->clearPerson();
    m_members->addPersons(tiles);
    m_members->setPersonRoleInfo(ownerId, 0);
    fitMembers();
}

QList<WqAddressBookPtr> DetailView::members() const
{
    return m_members->getPersonInfoList();
}

// With a spacing of 4 a cell is 188 by 44. A view 700 wide leaves 604 for tiles, hence 3 columns;
// 8 members need 3 rows, and the height is 3 * 44 + 2 = 134. There is room for one row even
// without members, and for no more than MOST_TILE_ROWS.
void DetailView::fitMembers()
{
    constexpr int frameAndBars = 48;
    const QSize cell = TILE + 2 * QSize(m_members->spacing(), m_members->spacing());
    const int columns = qMax(1, (width() - 2 * MARGIN - frameAndBars) / cell.width());
    const int rows = qBound(1, (m_members->count() + columns - 1) / columns, MOST_TILE_ROWS);
    m_members->setFixedHeight(rows * cell.height() + 2);
}

void DetailView::resizeEvent(QResizeEvent* event)
{
    // The width decides the number of columns, so the list's height has to follow each resize.
    fitMembers();
    QScrollArea::resizeEvent(event);
}

void DetailView::enterEvent(QEvent* event)
{
    verticalScrollBar()->show();
    QScrollArea::enterEvent(event);
}

void DetailView::leaveEvent(QEvent* event)
{
    // Only the bar disappears; its value, and with it the scroll position, stays.
    verticalScrollBar()->hide();
    QScrollArea::leaveEvent(event);
}
