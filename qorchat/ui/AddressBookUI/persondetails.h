#pragma once

#include "dataDef/wqperson.h"

#include <QWidget>

class ElidedLabel;
class OwnRequest;
class QGridLayout;
class QLabel;
class QLineEdit;

/// Picture, name and details of a person or a device, as his page and his card show them. It takes over what the hub
/// tells of him, and lets the user edit a friend's remark name.
class PersonDetails : public QWidget
{
    Q_OBJECT

public:
    explicit PersonDetails(QWidget* parent = nullptr);

    /// A remark that is being typed stays while the person does; else it is dropped.
    void setPerson(const WqPerson& person);
    /// Without an id when there is none.
    const WqPerson& person() const { return m_person; }

    bool isDevice() const;
    bool isSelf() const;
    /// Whether he is somebody else whom the user may write to and call: a colleague, or a friend.
    bool isContact() const;

signals:
    void sig_personChanged();
    /// The contacts tree is opening down to him.
    void sig_departmentClicked();

protected:
    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    struct Row
    {
        QLabel* caption;
        QWidget* value;

        void setVisible(bool visible) const;
    };

    Row addRow(QGridLayout* grid, const QString& caption, QWidget* value);
    QWidget* makeRemark();
    void takeDetails(const WqPerson& person);
    void showPicture();
    void showRows();
    void setEditing(bool editing);
    void slot_onEditingFinished();

    WqPerson m_person;
    QLabel* const m_head;
    ElidedLabel* const m_name;
    ElidedLabel* const m_account;
    ElidedLabel* const m_remark;
    ElidedLabel* const m_mobile;
    ElidedLabel* const m_email;
    ElidedLabel* const m_department;
    QWidget* m_editButton = nullptr;
    QLineEdit* m_remarkEditor = nullptr;
    OwnRequest* const m_renaming;
    Row m_accountRow{};
    Row m_remarkRow{};
    Row m_mobileRow{};
    Row m_emailRow{};
    Row m_departmentRow{};
    bool m_isEditing = false;
};
