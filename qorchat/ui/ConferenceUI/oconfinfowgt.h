#pragma once

#include <QWidget>

class QGridLayout;
class QLabel;
class WqConference;

/// The popup with the running conference's title, number, owner, passcode and link. It is deleted when it closes.
class OConfInfoWgt : public QWidget
{
    Q_OBJECT

public:
    explicit OConfInfoWgt(QWidget* parent = nullptr);

    // What it shows is what the controller has left with the SDK, whatever these are given.
    void setConfInfo(const WqConference& conference);
    void setHostName(const QString&) {}

    /// With its top left corner there, as far as the screen lets it.
    void showAt(const QPoint& position);

private:
    QLabel* addRow(const char* name, const QString& caption);
    void addCopyButton(const char* name, const QString* text);

    QGridLayout* const m_grid;
    QLabel* const m_title;
    QLabel* m_numberLabel = nullptr;
    QLabel* m_ownerLabel = nullptr;
    QLabel* m_passcodeLabel = nullptr;
    QLabel* m_linkLabel = nullptr;
    QString m_number;
    QString m_link;
};
