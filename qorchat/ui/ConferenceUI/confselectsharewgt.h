#pragma once

#include "ui/CustomUI/movewidget.h"

class QListWidget;

/// Lets the user pick the screen that he shares. Nothing in the client opens it.
class ConfSelectShareWgt : public MoveWidget
{
    Q_OBJECT

public:
    explicit ConfSelectShareWgt(QWidget* parent = nullptr);

    /// One more tile. A screen's id is its index.
    void AddToAppList(const QString& name, const QPixmap& picture, int id);

signals:
    /// The id of the chosen tile; of the first, when none was chosen.
    void sig_onSelectAppWinId(void* id);

protected:
    bool eventFilter(QObject* object, QEvent* event) override;

private:
    void listScreens();
    void accept();

    QListWidget* const m_tiles;
};
