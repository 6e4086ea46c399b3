#pragma once

#include <QLabel>

/// A subtitle and the time, in red over a preview. The mouse reaches what lies beneath. Nothing in the client uses it.
class ConfPreviewMaskWgt : public QLabel
{
    Q_OBJECT

public:
    explicit ConfPreviewMaskWgt(QWidget* parent = nullptr);

    void setSubtitle(const QString& subtitle);

protected:
    void paintEvent(QPaintEvent*) override;

private:
    void slot_updateTime();

    QString m_subtitle;
};
