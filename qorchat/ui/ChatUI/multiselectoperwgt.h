#pragma once

#include <QWidget>

/// The bar that stands in for the editor while messages are being checked.
class MultiSelectOperWgt : public QWidget
{
    Q_OBJECT

public:
    explicit MultiSelectOperWgt(QWidget* parent = nullptr);

signals:
    void sig_forwardMsgOneByOne();
    void sig_forwardMsgMerge();
    void sig_collectMsgMerge();
    void sig_deleteMsgMerge();
    void sig_clearSelectMsg();
};
