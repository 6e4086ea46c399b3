#pragma once

// What the about window and the about page of the settings share.

#include "ui/CustomUI/wqpublicbtn.h"

class WqRedDot;

/// Looks for a newer version, one check at a time, and wears a red dot once there is one.
class CheckUpdateBtn : public WqPublicBtn
{
    Q_OBJECT

public:
    explicit CheckUpdateBtn(QWidget* parent = nullptr);

protected:
    void resizeEvent(QResizeEvent* event) override;

private:
    void onCheckEnded();

    WqRedDot* const m_redDot;
};

/// The row that leads to the service's terms and to the licences of what the client uses.
class AboutLinks : public QWidget
{
    Q_OBJECT

public:
    explicit AboutLinks(QWidget* parent = nullptr);

private:
    QPushButton* addLink(const char* name, const QString& text);
    void addPage(QPushButton* link, const char* lineName, const QString& address, const QString& page);
    /// Opens the address of the edition, or the page of that name that the service has.
    void on_companyLinkBtn_clicked(const QString& address, const QString& page);
    void on_licenseNoticeBtn_clicked();
};
