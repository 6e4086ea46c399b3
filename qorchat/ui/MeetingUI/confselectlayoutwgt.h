#pragma once

#include "ui/CustomUI/movewidget.h"

/// Offers the fixed layouts. A click closes it.
class ConfSelectLayoutWgt : public MoveWidget
{
    Q_OBJECT

public:
    explicit ConfSelectLayoutWgt(QWidget* parent = nullptr);

signals:
    /// The mode of a LayoutMode::Choice.
    void sig_selectLayoutType(int nType);

private:
    QWidget* createHiddenRow();
    QWidget* createButton(const QString& name, int type);
};
