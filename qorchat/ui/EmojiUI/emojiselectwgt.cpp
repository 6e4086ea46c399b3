/*
 * Lays out the emoji as a grid of cells on stacked pages, and hides itself as soon as the user
 * turns elsewhere. A click on a cell leaves as the path of its picture, and the page buttons read
 * their state from the stack's current page. While the picker is shown it filters the events of
 * the whole application, so that it also notices typing and clicks meant for other widgets.
 * SetCurIndex() starts the timer that hides it, unless the pointer enters first; from then on,
 * leaving hides it.
 */
#include "ui/EmojiUI/emojiselectwgt.h"

#include "ui/EmojiUI/emojisinglewgt.h"
#include "ui/EmojiUI/emojitranscode.h"

#include <QApplication>
#include <QGridLayout>
#include <QKeyEvent>
#include <QStackedWidget>
#include <QTimer>
#include <QToolButton>

namespace {

constexpr int COLUMNS = 7;
constexpr int CELLS_A_PAGE = 70;
// Counted from 0. The page buttons stop here, so it must fit the list of codes: 141 to 210 of them
// fill three pages of 70.
constexpr int LAST_PAGE = 2;
constexpr int WAIT_FOR_POINTER_MS = 10'000; ///< Whoever looks for a sign rests meanwhile.

} // namespace

EmojiSelectWgt::EmojiSelectWgt(QWidget* parent)
    : QFrame(parent)
    , m_pages(new QStackedWidget)
    , m_timer(new QTimer(this))
{
    setObjectName("EmojiSelectWgt");
    setFixedSize(285, 322);
    addPages();

    auto* column = new QVBoxLayout(this);
    column->setContentsMargins(12, 10, 12, 4);
    column->setSpacing(0);
    column->addWidget(m_pages, 1);
    column->addLayout(makePageButtons());

    m_timer->setSingleShot(true);
    connect(m_timer, &QTimer::timeout, this, &QWidget::hide);
}

void EmojiSelectWgt::addPages()
{
    const QStringList codes = EmojiTransCode::instance()->GetLocalExp();
    QGridLayout* grid = nullptr;
    for (int i = 0; i < codes.size(); ++i) {
        if (i % CELLS_A_PAGE == 0) {
            auto* page = new QWidget;
            m_pages->addWidget(page);
            grid = new QGridLayout(page);
            grid->setContentsMargins({});
            grid->setSpacing(0);
            grid->setAlignment(Qt::AlignTop | Qt::AlignLeft);
        }
        auto* cell = new EmojiSingleWgt(i, grid->parentWidget());
        cell->setObjectName("emoji_" + codes[i]);
        cell->setAccessibleName(EmojiTransCode::instance()->ChangeEmojiCodeToCharter(codes[i]));
        cell->SetPixMap(EmojiTransCode::pathOf(codes[i]));
        // The column can be taken from i itself, since 70 is a multiple of 7: i = 80 is cell 10 of
        // its page, so row 1, column 3.
        grid->addWidget(cell, i % CELLS_A_PAGE / COLUMNS, i % COLUMNS);
        connect(cell, &EmojiSingleWgt::signal_SendSelPix, this,
                [this](int, const QString& path) { emit signal_Sendselectexp(path); });
    }
}

QLayout* EmojiSelectWgt::makePageButtons()
{
    // A step of two pages reaches the end from wherever one is, because the target is clamped to 0
    // and LAST_PAGE.
    const std::tuple<const char*, int, QString> turns[] = {{"btn_first", -LAST_PAGE, tr("First page")},
                                                           {"btn_prev", -1, tr("Previous page")},
                                                           {"btn_next", 1, tr("Next page")},
                                                           {"btn_last", LAST_PAGE, tr("Last page")}};
    auto* row = new QHBoxLayout;
    row->addStretch();
    for (const auto& [name, step, text] : turns) {
        auto* button = new QToolButton;
        button->setObjectName(name);
        button->setAccessibleName(text);
        button->setFixedSize(24, 24);
        button->setIconSize({12, 12});
        // If a click took the focus, the editor would get a FocusOut and eventFilter() would hide
        // the picker.
        button->setFocusPolicy(Qt::NoFocus);
        button->setIcon(QIcon(QString(":/Basic/QrcFile/Basic/icon_%1.png").arg(name)));
        row->addWidget(button);

        const auto target = [this, step = step] { return qBound(0, m_pages->currentIndex() + step, LAST_PAGE); };
        const auto showState = [this, button, target] { button->setEnabled(target() != m_pages->currentIndex()); };
        connect(button, &QToolButton::clicked, this, [this, target] { m_pages->setCurrentIndex(target()); });
        connect(m_pages, &QStackedWidget::currentChanged, button, showState);
        // addPages() has made the first page current before this connection existed, so no signal
        // comes to set the first state.
        showState();
    }
    return row;
}

void EmojiSelectWgt::SetCurIndex()
{
    m_pages->setCurrentIndex(0);
    m_timer->start(WAIT_FOR_POINTER_MS);
}

void EmojiSelectWgt::showEvent(QShowEvent*)
{
    qApp->installEventFilter(this);
}

void EmojiSelectWgt::hideEvent(QHideEvent*)
{
    qApp->removeEventFilter(this);
}

bool EmojiSelectWgt::eventFilter(QObject* object, QEvent* event)
{
    // Qt gives input to the window object before the widget. Only the widget's event counts, or
    // Escape would be swallowed one stage too early.
    if (!object->isWidgetType()) {
        return false;
    }
    bool isEscape = false;
    bool ends = event->type() == QEvent::FocusOut;
    if (event->type() == QEvent::KeyPress) {
        const auto* press = static_cast<QKeyEvent*>(event);
        isEscape = press->key() == Qt::Key_Escape;
        // Shift or an arrow key carries no text and leaves the picker open.
        ends = isEscape || !press->text().isEmpty();   // The user has found none, and writes on.
    } else if (event->type() == QEvent::InputMethod) { // These also come without a word.
        const auto* word = static_cast<QInputMethodEvent*>(event);
        ends = !word->preeditString().isEmpty() || !word->commitString().isEmpty();
    } else if (event->type() == QEvent::MouseButtonPress) {
        // The event may belong to any widget, so its place is compared by way of global
        // coordinates. A press on a cell lies inside and ends nothing.
        ends = !rect().contains(mapFromGlobal(static_cast<QMouseEvent*>(event)->globalPos()));
    }
    if (ends) {
        hide();
    }
    // Only Escape is kept from its receiver. A letter or a click that hides the picker still does
    // its work there.
    return isEscape;
}

void EmojiSelectWgt::enterEvent(QEvent*)
{
    m_timer->stop();
}

void EmojiSelectWgt::leaveEvent(QEvent*)
{
    // Moving onto a cell doesn't count as leaving, since Qt sends no leave event to a parent when
    // the pointer enters its child.
    hide();
}
