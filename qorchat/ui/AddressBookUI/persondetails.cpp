/*
 * Shows one person or device and keeps the display in step with the hub. What arrives goes into
 * m_person first; showPicture and showRows then draw from that record, and setPerson also emits
 * sig_personChanged. The remark has a small state of its own: m_isEditing tells whether the editor
 * is open, and a read-only editor means that a new remark awaits the service's answer. The
 * constructor creates the rows and the editor before it calls setEditing and showRows, since both
 * use them.
 */
#include "ui/AddressBookUI/persondetails.h"

#include "common/ownrequest.h"
#include "common/wqappcontext.h"
#include "common/wqconnectmanager.h"
#include "common/wqdatatmanager.h"
#include "ui/AddressBookUI/contactactions.h"
#include "ui/AddressBookUI/pageparts.h"
#include "ui/AddressBookUI/treeitem.h"
#include "ui/CommonUI/form.h"
#include "ui/CommonUI/rowpictures.h"
#include "ui/CustomUI/elidedlabel.h"
#include "ui/CustomUI/wqbackgroundwgt.h"
#include "ui/CustomUI/wqinputlineedit.h"

#include <QGridLayout>
#include <QKeyEvent>

using Hub = WqConnectManager;

namespace {

constexpr int HEAD = 80;
constexpr int ROW_HEIGHT = 32;

/// A row without a value doesn't look forgotten.
QString orDash(const QString& text)
{
    return text.isEmpty() ? QStringLiteral("–") : text;
}

} // namespace

PersonDetails::PersonDetails(QWidget* parent)
    : QWidget(parent)
    , m_head(new QLabel)
    , m_name(Form::named<ElidedLabel>("nameLabel"))
    , m_account(Form::named<ElidedLabel>("accountLabel"))
    , m_remark(Form::named<ElidedLabel>("remarkLabel"))
    , m_mobile(Form::named<ElidedLabel>("mobileLabel"))
    , m_email(Form::named<ElidedLabel>("emailLabel"))
    , m_department(Form::named<ElidedLabel>("departmentLabel"))
    , m_renaming(new OwnRequest(this))
{
    m_head->setObjectName("headLabel");
    m_head->setFixedSize(HEAD, HEAD);
    m_name->setAlignment(Qt::AlignCenter);
    // Ignored keeps a long name from widening the whole panel.
    m_name->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Fixed);
    m_department->setCursor(Qt::PointingHandCursor);
    m_department->setFocusPolicy(Qt::TabFocus);
    m_department->setProperty("role", "link");
    // The label has no click signal of its own; eventFilter turns presses and the Return key into
    // one.
    m_department->installEventFilter(this);

    auto* const panel = new WqBackgroundWgt;
    panel->setObjectName("wgtInfoBg");
    panel->setBackgroundStyle(1);
    panel->setRadius(8);
    auto* const grid = new QGridLayout(panel);
    grid->setContentsMargins(Form::MARGIN, 12, Form::MARGIN, 12);
    grid->setHorizontalSpacing(16);
    grid->setVerticalSpacing(0);
    grid->setColumnStretch(1, 1);
    m_accountRow = addRow(grid, {}, m_account);
    m_remarkRow = addRow(grid, tr("Remark Name:"), makeRemark());
    m_mobileRow = addRow(grid, tr("Mobile phone:"), m_mobile);
    m_emailRow = addRow(grid, {}, m_email);
    m_departmentRow = addRow(grid, tr("Department:"), m_department);

    auto* const column = new QVBoxLayout(this);
    column->setContentsMargins(0, 0, 0, 0);
    column->setSpacing(16);
    column->addWidget(m_head, 0, Qt::AlignHCenter);
    column->addWidget(m_name);
    column->addWidget(panel);

    const Hub* const hub = Hub::Instance();
    connect(hub, &Hub::sig_onSearchUserInfoByID, this, &PersonDetails::takeDetails);
    connect(hub, &Hub::sig_onGetDeviceDetails, this, &PersonDetails::takeDetails);
    connect(hub, &Hub::sig_onSetFriendsNote, this, [this](const QString& id, const QString& remark) {
        // Only a read-only editor is closed, because then the user's own remark was on its way. If
        // he is still typing when a remark arrives, the record and the label change, but his text
        // stays.
        if (id == m_person.getId()) {
            m_person.setRemarkName(remark);
            showRows();
            if (m_remarkEditor->isReadOnly()) {
                setEditing(false);
            }
        }
    });
    // After a refused or lost request the editor keeps the typed text and can be used again, so
    // the user may retry or press Escape.
    const auto giveBack = [this] { m_remarkEditor->setReadOnly(false); };
    connect(m_renaming, &OwnRequest::sig_refused, this, giveBack);
    connect(m_renaming, &OwnRequest::sig_lost, this, giveBack);
    // The pictures' cache must hear of it first.
    connect(
        hub, &Hub::sig_onDownloadAvatar, this,
        [this](const QString& id, const QString& path) {
            if (id == m_person.getId()) {
                m_person.setLocalPath(path);
                showPicture();
            }
        },
        Qt::QueuedConnection);
    setEditing(false);
    showRows();
}

PersonDetails::Row PersonDetails::addRow(QGridLayout* grid, const QString& caption, QWidget* value)
{
    const Row row{Form::label("captionLabel", caption, "caption"), value};
    // An empty QGridLayout already counts one row, so the five rows get the numbers 1 to 5. Row 0
    // stays empty and, without vertical spacing, takes no height.
    const int number = grid->rowCount();
    row.caption->setFixedHeight(ROW_HEIGHT);
    grid->addWidget(row.caption, number, 0);
    // Aligned left, the department is only as wide as its text, so a click on the blank space
    // beside it isn't taken for the link. The other values fill their cell.
    grid->addWidget(value, number, 1, value == m_department ? Qt::AlignLeft : Qt::Alignment());
    return row;
}

void PersonDetails::Row::setVisible(bool visible) const
{
    caption->setVisible(visible);
    value->setVisible(visible);
}

// Creates m_editButton and m_remarkEditor as well as the returned widget, so it has to run before
// the first setEditing. Label with pencil and editor share one row, and setEditing shows either
// the first two or the last.
QWidget* PersonDetails::makeRemark()
{
    WqPublicBtn* const edit = Form::iconButton("editBtn", tr("Edit"), BtnStyle_Flat, PageParts::EDIT_ICON, 24);
    m_editButton = edit;
    m_remarkEditor = new WqInputLineEdit;
    m_remarkEditor->setObjectName("remarkTextLet");
    m_remarkEditor->setAccessibleName(tr("Remark Name"));
    m_remarkEditor->setMaxLength(PageParts::MAX_NAME_LENGTH);
    m_remarkEditor->setClearButtonEnabled(true);
    m_remarkEditor->installEventFilter(this);
    connect(edit, &QPushButton::clicked, this, [this] { setEditing(true); });
    connect(m_remarkEditor, &QLineEdit::editingFinished, this, &PersonDetails::slot_onEditingFinished);

    auto* const remark = new QWidget;
    remark->setObjectName("editWgt");
    auto* const row = new QHBoxLayout(remark);
    row->setContentsMargins(0, 0, 0, 0);
    row->setSpacing(4);
    row->addWidget(m_remark);
    row->addWidget(edit);
    // The visible editor takes the spare width. While it is hidden the stretch at the end takes
    // it, which keeps the pencil right beside the remark.
    row->addWidget(m_remarkEditor, 1);
    row->addStretch();
    return remark;
}

bool PersonDetails::isDevice() const
{
    return m_person.getType() == ItemType::Device;
}

bool PersonDetails::isSelf() const
{
    return m_person.getId() == appContext()->currentUserID();
}

bool PersonDetails::isContact() const
{
    const QString id = m_person.getId();
    // In an enterprise everybody else is a contact; outside of one, the id must be among the
    // user's friends. An empty record never is.
    return !id.isEmpty() && !isDevice() && !isSelf() &&
           (appContext()->getIsEnterprise() || appContext()->isMyFiends(id));
}

void PersonDetails::setPerson(const WqPerson& person)
{
    // Kept because the comparison below needs the old id and the old department after m_person is
    // overwritten.
    const WqPerson before = m_person;
    m_person = person;
    if (before.getId() != person.getId()) {
        // For another person this also drops the open editor. setEditing clears m_isEditing before
        // it hides the editor, so the old text isn't sent under the new id.
        setEditing(false);
    } else if (person.getDepartmentName().isEmpty()) { // A row of the tree knows less than the details did.
        m_person.setDepartmentName(before.getDepartmentName());
        m_person.setDepartmentPath(before.getDepartmentPath());
    }
    showPicture();
    showRows();
    emit sig_personChanged();
}

void PersonDetails::takeDetails(const WqPerson& person)
{
    // A nameless answer for the device on show is ignored, so that it doesn't wipe what is already
    // displayed. Answers for other ids are dropped as well, for instance when the user has moved
    // on before they came.
    const bool isRefusal = isDevice() && person.getName().isEmpty(); // It brings the id alone.
    if (person.getId() == m_person.getId() && !isRefusal) {
        setPerson(person);
    }
}

void PersonDetails::showPicture()
{
    const QString path = m_person.getLocalPath();
    // The equipment icon stands in only for a device without a picture; for a person the empty
    // path goes on together with the name.
    m_head->setPixmap(RowPictures::round(path.isEmpty() && isDevice() ? ":/Icon/QrcFile/Icon/icon-equipment.png" : path,
                                         m_person.getName(), HEAD));
}

// Fills all rows from m_person and hides those that don't apply. Remark and department never show
// together: the first needs a user outside an enterprise, the second one inside. A device has its
// number in the email row: with the number 8001 the mobile row is hidden and the other reads "Call
// Number: 8001".
void PersonDetails::showRows()
{
    const bool device = isDevice();
    const bool inEnterprise = appContext()->getIsEnterprise();
    const QString remark = m_person.getRemarkName();
    m_name->setFullText(m_person.getName());
    m_accountRow.caption->setText(device ? tr("Description:") : tr("Account:"));
    m_account->setFullText(orDash(m_person.getDispUserName()));
    m_remarkRow.setVisible(!inEnterprise && isContact());
    m_remark->setFullText(remark.isEmpty() ? tr("Remark Name") : remark);
    // Without a remark the label shows the words "Remark Name" as a placeholder, disabled so that
    // they don't pass for a real one.
    m_remark->setEnabled(!remark.isEmpty());
    m_mobileRow.setVisible(!device);
    m_mobile->setFullText(orDash(m_person.getPhoneNum()));
    m_emailRow.caption->setText(device ? tr("Call Number:") : tr("Email:"));
    m_email->setFullText(orDash(device ? m_person.getPhoneNum() : m_person.getEmail()));
    m_departmentRow.setVisible(inEnterprise && !device);
    m_department->setFullText(orDash(m_person.getDepartmentName()));
    // A disabled label is no link either: eventFilter checks isEnabled before it acts.
    m_department->setEnabled(!m_person.getDepartmentName().isEmpty());
}

void PersonDetails::setEditing(bool editing)
{
    m_isEditing = editing; // First: an editor that is hidden reports the end of the editing.
    m_remark->setVisible(!editing);
    m_editButton->setVisible(!editing);
    m_remarkEditor->setVisible(editing);
    // Lifts the lock that slot_onEditingFinished sets while it waits, or the next edit couldn't be
    // typed.
    m_remarkEditor->setReadOnly(false);
    if (editing) {
        // Taken from the record, not from the label, which may show the placeholder.
        m_remarkEditor->setText(m_person.getRemarkName());
        m_remarkEditor->selectAll();
        m_remarkEditor->setFocus();
    }
}

void PersonDetails::slot_onEditingFinished()
{
    // The signal also comes when the editor loses the focus or is hidden. The first test ignores
    // it once the editing is over, the second keeps a remark that is already on its way from being
    // sent twice.
    if (!m_isEditing || m_remarkEditor->isReadOnly()) {
        return;
    }
    // An unchanged text closes the editor without a request. An emptied one differs from a remark
    // such as "Bob" and is sent as an empty remark.
    if (const QString remark = m_remarkEditor->text(); remark == m_person.getRemarkName()) {
        setEditing(false);
    } else {
        m_remarkEditor->setReadOnly(true); // Until the service has answered.
        emit Hub::Instance()->sig_setFriendsNote(m_person.getId(), remark, m_renaming->begin());
    }
}

bool PersonDetails::eventFilter(QObject* watched, QEvent* event)
{
    // Zero stands for every event that isn't a key press and matches none of the keys tested
    // below.
    const int key = event->type() == QEvent::KeyPress ? static_cast<QKeyEvent*>(event)->key() : 0;
    const bool isReturn = key == Qt::Key_Return || key == Qt::Key_Enter;
    // The editor's keys don't reach the card's buttons.
    if (watched == m_remarkEditor && isReturn) {
        // Since true is returned, QLineEdit never sees this Return and doesn't emit
        // editingFinished for it as well.
        slot_onEditingFinished();
    } else if (watched == m_remarkEditor && key == Qt::Key_Escape) {
        setEditing(false);
    } else if (watched == m_department && m_department->isEnabled() &&
               (isReturn || event->type() == QEvent::MouseButtonPress)) {
        // The copy keeps the record steady should the call lead to another setPerson.
        ContactActions::revealDepartment(WqPerson(m_person));
        emit sig_departmentClicked();
    } else {
        return QWidget::eventFilter(watched, event);
    }
    return true;
}
