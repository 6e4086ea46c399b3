#pragma once

#include "ui/CustomUI/movewidget.h"

#include <QButtonGroup>
#include <QStringList>

class QLabel;

/// A text and a row of buttons of any names, the first of which turns all the others down. Open it through
/// WqDialogManager::createDialog.
class WqMessageBox : public MoveWidget
{
    Q_OBJECT

public:
    /// Without names: "cancel" and "ok".
    explicit WqMessageBox(QStringList buttonNames, QWidget* parent = nullptr);

    /// Shown as it stands: it may come from the service.
    void setMessage(const QString& text);

signals:
    /// The box stays open until its owner closes it.
    void sig_accept(int btnId);
    /// The first button; the box closes.
    void sig_reject();

private slots:
    void slot_btnCliced(int btnId);

private:
    void initWidget();
    void initWidgetStyle();
    void initConnections();

    QLabel* m_message;
    QStringList m_buttonNames;
    QButtonGroup m_buttons;
};
