/*
 * Gives a window the brand's name and icon, at the start and whenever the brand's details change.
 * The setters keep their value for the getters and pass it on only if m_engine is there. The
 * constructor leaves that null, and a value set before it exists isn't handed over later.
 */
#include "ui/CustomUI/moveandresizewidget.h"

#include "maccontrol.h"
#include "ui/CustomUI/moveandresizeimp.h"
#include "ui/CustomUI/wqcustomstyle.h"

MoveAndResizeWidget::MoveAndResizeWidget(QWidget* parent)
    : QWidget(parent)
{
    slot_onOEMInfoChange();
    connect(WqCustomStyle::instance(), SIGNAL(sig_onOEMInfoChange()), this, SLOT(slot_onOEMInfoChange()));
}

MoveAndResizeWidget::~MoveAndResizeWidget() = default;

void MoveAndResizeWidget::setMovableHeight(int height)
{
    m_movableHeight = height;
    if (m_engine) {
        m_engine->setTitleHeight(static_cast<uint>(height));
    }
}

void MoveAndResizeWidget::setResizableBorderWidth(int width)
{
    m_borderWidth = width;
    if (m_engine) {
        // The engine only takes a greater width, so the getter here may name a smaller one than is
        // in use.
        m_engine->setBorderWidth(static_cast<uint>(width));
    }
}

void MoveAndResizeWidget::enableMovableRubberBand(bool enable)
{
    m_movableRubberBand = enable;
    if (m_engine) {
        m_engine->setRubberBandOnMove(enable);
    }
}

void MoveAndResizeWidget::enableResizableRubberBand(bool enable)
{
    m_resizableRubberBand = enable;
    if (m_engine) {
        m_engine->setRubberBandOnResize(enable);
    }
}

void MoveAndResizeWidget::showMinimized()
{
    // QWidget's function isn't virtual, so a call through a QWidget pointer doesn't come here.
    MacControl::showMiniSize(this);
}

void MoveAndResizeWidget::slot_onHideWindow()
{
    emit sig_hideWindow();
}

void MoveAndResizeWidget::slot_onOEMInfoChange()
{
    setWindowTitle(WqCustomStyle::instance()->getAppDisplayName());
    setWindowIcon(WqCustomStyle::instance()->getAppThemeIcon());
}
