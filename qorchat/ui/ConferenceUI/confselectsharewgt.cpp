/*
 * Shows one tile with a picture for each screen and reports the chosen one by its id. The
 * constructor fills the list through listScreens(), and a double click or OK leads to accept(),
 * which emits the id and then asks for the dialog to be closed.
 */
#include "ui/ConferenceUI/confselectsharewgt.h"

#include "ui/CommonUI/form.h"
#include "ui/CommonUI/screenroom.h"

#include <QBoxLayout>
#include <QGuiApplication>
#include <QListWidget>
#include <QMouseEvent>
#include <QScreen>

using namespace Form;

namespace {

const QSize PICTURE(188, 116);
const QSize TILE(200, 150);
const QSize TILES(640, 480);
constexpr int SPACING = 16;

} // namespace

ConfSelectShareWgt::ConfSelectShareWgt(QWidget* parent)
    : MoveWidget(parent)
    , m_tiles(named<QListWidget>("itemListWgt2"))
{
    setWindowTitle(tr("Select Share App"));
    // What the dialog needs around the list: 48 pixels across and 48 + 16 + 36 = 100 down. With
    // room for 600 by 500 the list shrinks to 552 by 400; with plenty it stays at 640 by 480.
    const QSize others(2 * MARGIN, 2 * MARGIN + SPACING + FIELD_HEIGHT);
    m_tiles->setFixedSize(TILES.boundedTo(screenRoom() - others));
    m_tiles->setViewMode(QListView::IconMode);
    m_tiles->setMovement(QListView::Static);
    m_tiles->setIconSize(PICTURE);
    m_tiles->setSpacing(5);
    m_tiles->setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    // An item view gets its mouse events through the viewport, so a filter on the list itself
    // would miss them.
    m_tiles->viewport()->installEventFilter(this);
    WqPublicBtn* cancel = button(tr("Cancel"), BtnStyle_Hollow);
    WqPublicBtn* ok = button(tr("OK"), BtnStyle_Solid);
    QBoxLayout* layout = pageLayout(this, SPACING);
    layout->addWidget(m_tiles);
    WqPublicBtn* grab = button(tr("Grab"), BtnStyle_Hollow);
    grab->setObjectName("grabBtn");
    grab->hide();
    connect(grab, &QPushButton::clicked, this, &ConfSelectShareWgt::listScreens);
    layout->addLayout(rowLayout({grab, cancel, ok}, 16));

    setAnswerButtons(ok, cancel);
    connect(ok, &QPushButton::clicked, this, &ConfSelectShareWgt::accept);
    connect(cancel, &QPushButton::clicked, this, &MoveWidget::sig_closeDialog);
    connect(m_tiles, &QListWidget::itemDoubleClicked, this, &ConfSelectShareWgt::accept);
    listScreens();
}

void ConfSelectShareWgt::listScreens()
{
    // Without this a second run would add the same screens again.
    m_tiles->clear();
    const QList<QScreen*> screens = QGuiApplication::screens();
    for (int i = 0; i < screens.size(); ++i) {
        const QPixmap seen = screens[i]->grabWindow(0);
        // Names count from 1 and ids from 0: the second screen is "Desktop_2" with id 1. A grab
        // that fails gives a null pixmap, and the icon stands in for it.
        AddToAppList(tr("Desktop") + QString("_%1").arg(i + 1),
                     seen.isNull() ? QIcon(":/Icon/QrcFile/Icon/icon_bg_application.svg").pixmap(PICTURE) : seen, i);
    }
    m_tiles->setCurrentRow(0);
}

void ConfSelectShareWgt::AddToAppList(const QString& name, const QPixmap& picture, int id)
{
    // Scaled in device pixels to stay sharp: at a ratio of 2 the box is 376 by 232.
    const QPixmap small = picture.scaled(PICTURE * devicePixelRatioF(), Qt::KeepAspectRatio, Qt::SmoothTransformation);
    auto* tile = new QListWidgetItem(small, name);
    tile->setData(Qt::UserRole, id);
    tile->setSizeHint(TILE);
    m_tiles->addItem(tile);
}

void ConfSelectShareWgt::accept()
{
    const QListWidgetItem* tile = m_tiles->currentItem();
    // The pointer carries a number, not an address, and must not be dereferenced.
    emit sig_onSelectAppWinId(reinterpret_cast<void*>(qintptr(tile ? tile->data(Qt::UserRole).toInt() : 0)));
    emit sig_closeDialog();
}

/// Only the left button chooses.
bool ConfSelectShareWgt::eventFilter(QObject*, QEvent* event)
{
    const bool isPress = event->type() == QEvent::MouseButtonPress || event->type() == QEvent::MouseButtonDblClick;
    // The type is checked before the cast, since other events reach this filter too. Returning
    // true swallows the press.
    return isPress && static_cast<QMouseEvent*>(event)->button() != Qt::LeftButton;
}
