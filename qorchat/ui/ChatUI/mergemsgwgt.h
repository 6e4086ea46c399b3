#pragma once

#include "ui/CustomUI/movewidget.h"

class QLabel;
class RecordView;

/// The messages of a merged chat record. It fetches their files, which open from here.
class MergeMsgWgt : public MoveWidget
{
    Q_OBJECT

public:
    explicit MergeMsgWgt(QWidget* parent = nullptr);

    /// The record's file.
    void SetMergeMsgInfo(const QString& path);

private:
    void followDownloads();
    void showFailure(const QString& text);

    QLabel* const m_failure;
    RecordView* const m_view;
    QStringList m_failedIds;
    QString m_note; ///< What is to be said when nothing has failed.
};
