#pragma once

#include "ui/CustomUI/movewidget.h"

#include <memory>

class WqConference;

namespace Ui {
class ConferenceConflictWgt;
}

/// Lists the conferences that stand in the way of an extension, and offers to delete them if they are all the user's.
class ConferenceConflictWgt : public MoveWidget
{
    Q_OBJECT

public:
    explicit ConferenceConflictWgt(QWidget* parent = nullptr);
    ~ConferenceConflictWgt() override;

    void setConflictConfData(const QList<WqConference>& conferences);

signals:
    void sig_deleteAndExtend(QStringList conflictList);

private slots:
    void on_deleteBtn_clicked();
    void on_cancelBtn_clicked();

private:
    std::unique_ptr<Ui::ConferenceConflictWgt> ui;
    QStringList m_conferenceIds;
};
