/*
 * Builds a page with two ways to connect a room system: calling it by H.323 or SIP, or showing
 * what to dial from it, with a pairing code as the alternative. A combo box switches a stack
 * between the two forms, which makeDialOut and makeDialIn create once, in the constructor. Their
 * buttons hand the trimmed input to WqConfCtrl and then emit sig_called. The copy buttons take
 * another path: copyInvitation emits one of the controller's signals, and sig_called stays silent.
 */
#include "ui/ConferenceUI/roominvitepage.h"

#include "common/requesttags.h"
#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "logic/wqconfctrl.h"
#include "sdkmanager.h"
#include "ui/CommonUI/form.h"
#include "ui/ConferenceUI/confmemberinvite.h"
#include "ui/CustomUI/wqpopupmenu.h"

#include <QComboBox>
#include <QCoreApplication>
#include <QFormLayout>
#include <QLabel>
#include <QLineEdit>
#include <QRadioButton>
#include <QStackedWidget>
#include <QStyledItemDelegate>
#include <QToolButton>

using namespace Form;

namespace {

constexpr int VALUE_WIDTH = 220;

/// The button waits for the field to hold something.
void enableWithText(QPushButton* action, const QLineEdit* edit)
{
    // The handler runs only when the text changes, so the button has to start disabled. This fits
    // a field that is still empty.
    action->setEnabled(false);
    QObject::connect(edit, &QLineEdit::textChanged, action,
                     [action](const QString& text) { action->setEnabled(!text.trimmed().isEmpty()); });
}

QBoxLayout* innerColumn(QWidget* page)
{
    QBoxLayout* layout = pageLayout(page, 12);
    layout->setContentsMargins({});
    return layout;
}

QLabel* valueLabel(const char* name, const QString& text)
{
    QLabel* value = label(name);
    // The label is created without text, so that the text goes in only through the call that fits
    // it to the width.
    setElidedText(value, text, VALUE_WIDTH);
    return value;
}

void copyInvitation(WqConfCtrl::ShareType type)
{
    // Read at the click and not when the page is built, so the conference is the one current at
    // that moment. One that uses a PMI is shared by its room id and a request tag, any other by
    // its own id and the share type. For example, SHARE_LINK with a PMI becomes COPY_ROOM_LINK,
    // and SHARE_TEXT becomes COPY_ROOM_TEXT.
    const WqConference conference = appContext()->getCurConf();
    if (!conference.getUsePmi()) {
        emit WqConfCtrl::Instance()->sig_sharingConfInfo(conference.getId(), type);
        return;
    }
    emit WqConfCtrl::Instance()->sig_sharingConfRoomInfo(conference.getRoomId(), type == WqConfCtrl::SHARE_LINK
                                                                                     ? RequestTag::COPY_ROOM_LINK
                                                                                     : RequestTag::COPY_ROOM_TEXT);
}

} // namespace

RoomInvitePage::RoomInvitePage(const QStringList& addresses, const QString& meetingNumber, QWidget* parent)
    : QWidget(parent)
    , m_addresses(addresses)
    , m_meetingNumber(meetingNumber)
{
    setObjectName("confRoomInvitePage");
    auto* mode = named<QComboBox>("modeCbb");
    mode->setFixedHeight(FIELD_HEIGHT);
    mode->setAccessibleName(ConfMemberInvite::tr("Mode"));
    mode->setItemDelegate(new QStyledItemDelegate(this)); // The default one ignores the skin.
    auto* ways = named<QStackedWidget>("modeSwgt");
    // The rows of the box and the pages of the stack are matched by index alone: 0 dials out, 1
    // dials in. Add both in the same order, or the box will show the wrong page.
    mode->addItem(ConfMemberInvite::tr("Dial out"));
    ways->addWidget(makeDialOut());
    // makeDialIn takes the first address from the list, so it must not run with an empty one.
    if (!m_addresses.isEmpty()) {
        mode->addItem(ConfMemberInvite::tr("Dial in"));
        ways->addWidget(makeDialIn());
    }
    connect(mode, qOverload<int>(&QComboBox::currentIndexChanged), ways, &QStackedWidget::setCurrentIndex);

    QBoxLayout* choice = rowLayout({label("modeLbl", ConfMemberInvite::tr("Mode")), mode}, 16);
    // The item at index 1 is the box, which takes the width that the label leaves.
    choice->setStretch(1, 1);
    QBoxLayout* layout = pageLayout(this);
    layout->addLayout(choice);
    layout->addWidget(ways, 1);
    // Who hides the meeting's panel keeps its link secret.
    if (QORCLOUD::SDKManager::getInstance()->getUICustomization(QORCLOUD::MEETING_PANEL)) {
        layout->addWidget(makeCopyLinks(), 0, Qt::AlignHCenter);
    }
}

QWidget* RoomInvitePage::makeDialOut()
{
    QLineEdit* address = field("dialSysLet", ConfMemberInvite::tr("IP address or E.164 number"));
    auto* h323 = named<QRadioButton>("h323Cbx", ConfMemberInvite::tr("H.323"));
    auto* sip = named<QRadioButton>("sipCbx", ConfMemberInvite::tr("SIP"));
    h323->setChecked(true);
    // The two radio buttons end up in the same parent and exclude each other. Watching SIP alone
    // is therefore enough: choosing H.323 switches SIP off, which arrives here as false and brings
    // the first hint back. The start needs no call, because the field was created with the H.323
    // hint.
    connect(sip, &QRadioButton::toggled, address, [address](bool isSip) {
        address->setPlaceholderText(isSip ? ConfMemberInvite::tr("IP address or URL")
                                          : ConfMemberInvite::tr("IP address or E.164 number"));
        address->setAccessibleName(address->placeholderText());
    });
    WqPublicBtn* call = button(ConfMemberInvite::tr("Call"), BtnStyle_Solid);
    enableWithText(call, address);
    // The protocol is read at the click, so a change made after typing the address still counts.
    connect(call, &QPushButton::clicked, this, [this, h323, address] {
        WqConfCtrl::Instance()->slot_dialout(h323->isChecked() ? "H323" : "SIP", address->text().trimmed());
        emit sig_called();
    });

    auto* page = named<QWidget>("dialSysPage");
    QBoxLayout* layout = innerColumn(page);
    layout->addWidget(label("dialSysLbl", ConfMemberInvite::tr("Dial H.323/SIP conference room system")));
    layout->addWidget(address);
    layout->addLayout(rowLayout({h323, sip, nullptr}, MARGIN));
    layout->addSpacing(8);
    layout->addWidget(call);
    layout->addStretch();
    return page;
}

QWidget* RoomInvitePage::makeDialIn()
{
    auto* data = new QFormLayout;
    data->setHorizontalSpacing(16);
    data->addRow(ConfMemberInvite::tr("Dial"),
                 makeAddressChoice(valueLabel("dialNumberValueLbl", m_addresses.first())));
    data->addRow(ConfMemberInvite::tr("Enter conference number"), valueLabel("enterNumberValueLbl", m_meetingNumber));
    // The row is left out when the conference has no passcode. The form is not built again, so it
    // keeps what was true when the page was created.
    if (const QString passcode = appContext()->getCurConf().getPassCode(); !passcode.isEmpty()) {
        data->addRow(ConfMemberInvite::tr("Passcode"), valueLabel("passcodeValueLbl", passcode));
    }
    QLineEdit* code = field("paircodeLet", {});
    QLabel* codeLabel = label("pairLbl", ConfMemberInvite::tr("Or enter the pairing code below"));
    // The field is created with an empty text; as its buddy, the label can name it to a screen
    // reader.
    codeLabel->setBuddy(code);
    WqPublicBtn* invite = button(ConfMemberInvite::tr("Invite"), BtnStyle_Solid);
    invite->setMinimumWidth(96);
    enableWithText(invite, code);
    connect(invite, &QPushButton::clicked, this, [this, code] {
        WqConfCtrl::Instance()->slot_pairCodeInvite(m_meetingNumber, code->text().trimmed());
        emit sig_called();
    });

    auto* page = named<QWidget>("dialNumberPage");
    QBoxLayout* layout = innerColumn(page);
    layout->addWidget(label("dialTitleLbl", ConfMemberInvite::tr("Dial in from H.323/SIP conference room system")));
    layout->addLayout(data);
    layout->addWidget(codeLabel);
    layout->addLayout(rowLayout({code, invite}));
    layout->addStretch();
    return page;
}

QWidget* RoomInvitePage::makeAddressChoice(QLabel* shown)
{
    auto* menu = new WqPopUpMenu(this);
    menu->setMenuType(NoArrow);
    for (const QString& address : m_addresses) {
        // A menu takes a single ampersand as the mark of a shortcut key, so "a&b" is passed as
        // "a&&b" to appear as "a&b". The handler captures the address as it was, since the label
        // gets it without the doubling. Picking an address changes only what the label shows.
        menu->addAction(QString(address).replace('&', "&&"), shown,
                        [shown, address] { setElidedText(shown, address, VALUE_WIDTH); });
    }
    auto* arrow = named<QToolButton>("dialModeSwgt");
    arrow->setArrowType(Qt::DownArrow);
    arrow->setFixedSize(20, 20);
    arrow->setAccessibleName(ConfMemberInvite::tr("Dial"));
    // The menu needs screen coordinates, so the arrow's lower left corner is mapped before the
    // menu opens there.
    connect(arrow, &QToolButton::clicked, menu,
            [menu, arrow] { menu->popup(arrow->mapToGlobal(arrow->rect().bottomLeft())); });

    return row({shown, arrow, nullptr}, 4);
}

QWidget* RoomInvitePage::makeCopyLinks()
{
    const auto link = [this](const char* name, const QString& text, WqConfCtrl::ShareType type) {
        auto* copy = named<QPushButton>(name, text);
        copy->setCursor(Qt::PointingHandCursor);
        // The type is captured by value because the click comes long after this helper has
        // returned.
        connect(copy, &QPushButton::clicked, this, [type] { copyInvitation(type); });
        return copy;
    };
    return row({link("cpLinkLbl", QCoreApplication::translate("PageConference", "Copy link"), WqConfCtrl::SHARE_LINK),
                link("cpInviteInfoLbl", QCoreApplication::translate("PageConference", "Copy invite information"),
                     WqConfCtrl::SHARE_TEXT)},
               16);
}
