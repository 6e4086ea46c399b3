#pragma once

#include "ui/CustomUI/wqcustomstyle.h"

#include <QAbstractItemView>
#include <QPainter>

/// Writes the text into a view that has no rows. For its paint event.
inline void paintEmptyText(QAbstractItemView* view, const QString& text)
{
    if (view->model()->rowCount() == 0) {
        QPainter painter(view->viewport());
        painter.setPen(QColor(WqCustomStyle::QUIET_TEXT));
        painter.drawText(view->viewport()->rect().adjusted(16, 0, -16, 0), Qt::AlignCenter | Qt::TextWordWrap, text);
    }
}
