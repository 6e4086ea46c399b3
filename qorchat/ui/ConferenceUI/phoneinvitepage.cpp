/*
 * Builds a form for calling a telephone and passes the name, country code and number to
 * WqConfCtrl. The constructor creates the three fields in its initialiser list, lays them out and
 * has initCountryCode fill the code box from a JSON file beside the program. Both text edits
 * control the Call button, so slot_phoneInvite doesn't look at their contents again. It emits
 * sig_called as soon as the controller's method returns.
 */
#include "ui/ConferenceUI/phoneinvitepage.h"

#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "logic/wqconfctrl.h"
#include "tools/jsonreader.h"
#include "tools/wqjsontool.h"
#include "ui/CommonUI/form.h"
#include "ui/ConferenceUI/confmemberinvite.h"

#include <QAbstractItemView>
#include <QBoxLayout>
#include <QComboBox>
#include <QCoreApplication>
#include <QLabel>
#include <QLineEdit>
#include <QStyledItemDelegate>

using namespace Form;

PhoneInvitePage::PhoneInvitePage(QWidget* parent)
    : QWidget(parent)
    , m_name(field("nameLet", ConfMemberInvite::tr("Name will be displayed in the conference")))
    , m_areaCode(named<QComboBox>("areaCodeCbb"))
    , m_number(field("phoneLet", ConfMemberInvite::tr("Enter the number you want to call here")))
{
    setObjectName("phoneInvitePage");
    WqPublicBtn* call = button(ConfMemberInvite::tr("Call"), BtnStyle_Solid);
    call->setEnabled(false);
    QBoxLayout* layout = pageLayout(this, 8);
    layout->addWidget(label("nameLbl", ConfMemberInvite::tr("Name of invitee")));
    layout->addWidget(m_name);
    layout->addSpacing(8);
    layout->addWidget(label("phoneLbl", ConfMemberInvite::tr("Telephone number")));
    layout->addLayout(rowLayout({m_areaCode, m_number}));
    layout->addSpacing(16);
    layout->addWidget(call);
    layout->addStretch();
    initCountryCode();

    for (const QLineEdit* edit : {m_name, m_number}) {
        connect(edit, &QLineEdit::textChanged, call,
                [this, call] { call->setEnabled(!m_name->text().isEmpty() && !m_number->text().isEmpty()); });
    }
    connect(call, &QPushButton::clicked, this, &PhoneInvitePage::slot_phoneInvite);
}

/// The list names the countries; the field holds the code alone, and takes any other that is typed.
void PhoneInvitePage::initCountryCode()
{
    m_areaCode->setAccessibleName(ConfMemberInvite::tr("Telephone number"));
    m_areaCode->setEditable(true);
    m_areaCode->setInsertPolicy(QComboBox::NoInsert);
    // The built-in completer would match typed text against whole rows, which begin with a
    // country's name and not with its code.
    m_areaCode->setCompleter(nullptr);
    m_areaCode->setFixedSize(96, FIELD_HEIGHT);
    m_areaCode->setItemDelegate(new QStyledItemDelegate(this)); // The default one ignores the skin.
    m_areaCode->view()->setMinimumWidth(280);

    const char* language = appContext()->getSystemLanguageString().startsWith("zh") ? "cn" : "en";
    const QJsonArray countries =
        WqJsonTool::Instance()->file2JsonArr(QCoreApplication::applicationDirPath() + "/countrycode.json");
    for (const QJsonValue& value : countries) {
        const JsonReader country(value.toObject());
        m_areaCode->addItem(country.text(language) + "  " + country.text("phone_code"), country.text("phone_code"));
    }
    // Adding the first row has already put its full text into the field, so a code replaces it
    // here. With an empty list, itemData(0) is invalid and the field starts empty, except in
    // China.
    m_areaCode->setEditText(QLocale().country() == QLocale::China ? "+86" : m_areaCode->itemData(0).toString());
    // Choosing a row writes its full text into the field before this signal comes. The handler
    // then leaves only the code, also when the same row is picked again.
    connect(m_areaCode, qOverload<int>(&QComboBox::activated), this,
            [this](int country) { m_areaCode->setEditText(m_areaCode->itemData(country).toString()); });
}

void PhoneInvitePage::slot_phoneInvite()
{
    WqConfCtrl::Instance()->slot_phoneInvitate(m_areaCode->currentText(), m_name->text(), m_number->text());
    emit sig_called();
}
