// The service page: which service the client works with.
#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "sdkmanager.h"
#include "sdkresult.h"
#include "tools/jsonreader.h"
#include "ui/CustomUI/wqmsgtip.h"
#include "ui/SettingUI/settingwgt.h"
#include "ui_settingwgt.h"

#include <QButtonGroup>
#include <QNetworkAccessManager>
#include <QNetworkReply>
#include <QtConcurrent>

namespace {

// The stored deploy modes. The first two also choose the cloud's address in serverUnderTest. They
// differ from the entries of the service list, which initService compares in capitals.
const char PUBLIC[] = "qorcloud";
const char SPECIALIZED[] = "qorcloudjc";
const char PRIVATE[] = "enterprise";

enum Option { Option_Public, Option_Specialized, Option_Private };

// Takes off one slash at most, and an empty text stays empty.
QString withoutSlash(QString address)
{
    if (address.endsWith('/')) {
        address.chop(1);
    }
    return address;
}

// A bare "host/" gets the https scheme and loses its slash. An address that already names http
// keeps it and isn't raised to https.
QString normalised(const QString& address)
{
    const bool hasScheme = address.startsWith("https://") || address.startsWith("http://");
    return withoutSlash(hasScheme ? address : "https://" + address);
}

/// Asks the server, which takes its time.
int check(const std::string& address)
{
    using QORCLOUD::UTILS;
    // The check itself has one answer for a server that is silent and for one that doesn't suit.
    std::string answer;
    // This first call serves only to recognise a silent server. Its answer and its other results
    // are dropped, and the second call decides. Both may block, so this runs in a worker thread
    // and touches no widget.
    if (UTILS::getServerPrivacyInfo(address, "", answer) == SDK_SERVICE_NOT_REACHABLE) {
        return SDK_SERVICE_NOT_REACHABLE;
    }
    return UTILS::checkIfServerIsSuitable(address, "QCD", "MAC", "", nullptr);
}

} // namespace

void SettingWgt::initService()
{
    // Whole entries are compared: "PUBLIC;ENTERPRISE" shows the first and the third choice and
    // hides the second, and "PUBLICJC" alone doesn't show the first.
    const QStringList offered = m_whiteLabelConfig.serviceList().split(';');
    auto* options = new QButtonGroup(this);
    const auto add = [&](QWidget* row, QAbstractButton* button, Option id, const char* entry) {
        // A hidden choice joins the group as well, so processServiceConfig can still check it and
        // the others are released.
        options->addButton(button, id);
        row->setVisible(offered.contains(entry));
    };
    add(ui->qorWgt, ui->qorCheckBox, Option_Public, "PUBLIC");
    add(ui->jcCheckBox, ui->jcCheckBox, Option_Specialized, "PUBLICJC");
    add(ui->enterpriseWgt, ui->enterpriseCheckBox, Option_Private, "ENTERPRISE");
    connect(options, &QButtonGroup::idClicked, this, &SettingWgt::slot_btnGroupChecked);
    for (QWidget* control :
         QList<QWidget*>{ui->qorCheckBox, ui->jcCheckBox, ui->enterpriseCheckBox, ui->addrWgt, ui->btnWgt_2}) {
        // Where the mode is fixed, the choices, the address and the buttons below can be seen but
        // not used.
        control->setEnabled(m_whiteLabelConfig.serviceModeEditable());
    }
    ui->serverOkBtn->setBtnStyle(BtnStyle_Solid);
    ui->cancelBtn_2->setBtnStyle(BtnStyle_Hollow);
}

void SettingWgt::processServiceConfig()
{
    const QString mode = m_configMgr.getDeployMode();
    // An empty mode means the public cloud. Any other value that isn't one of the two clouds
    // counts as private, not just "enterprise".
    const bool isPrivate = !mode.isEmpty() && mode != PUBLIC && mode != SPECIALIZED;
    QRadioButton* const chosen = isPrivate             ? ui->enterpriseCheckBox
                                 : mode == SPECIALIZED ? ui->jcCheckBox
                                                       : ui->qorCheckBox;
    chosen->setChecked(true);
    // Checking a button in code doesn't emit idClicked, so the page is brought into line here.
    showServiceOption(isPrivate);
    // setText doesn't emit textEdited, so it resets no diagnosis; showServiceOption has just done
    // that.
    ui->lineEdit->setText(m_configMgr.getEnterpriseServer());

    // Whoever is signed in stays with his server.
    WqAppContext* const context = appContext();
    if (context->token().isEmpty()) {
        context->setServer(m_configMgr.deploymentServer());
    }
}

void SettingWgt::showServiceOption(bool isPrivate)
{
    // The address and its own diagnosis button belong to the private service, the other button to
    // the clouds, so one of the two buttons is offered at a time. Old results were of another
    // service and go.
    ui->addrWgt->setVisible(isPrivate);
    ui->diagnoseBtn->setHidden(isPrivate);
    ui->diagnoseBtn_2->setVisible(isPrivate);
    resetDiagnosis();
}

QString SettingWgt::serverUnderTest() const
{
    // For a private service the text in the field is tested as typed, even before it is stored.
    // For a cloud a configured server comes first, and the white label's address fills in where
    // there is none.
    if (ui->enterpriseCheckBox->isChecked()) {
        return ui->lineEdit->text().trimmed();
    }
    const QString configured = m_configMgr.server();
    return configured.isEmpty() ? m_whiteLabelConfig.cloudServer(ui->jcCheckBox->isChecked() ? SPECIALIZED : PUBLIC)
                                : configured;
}

void SettingWgt::slot_btnGroupChecked(int id)
{
    showServiceOption(id == Option_Private);
    // A stored address replaces the text in the field. If none is stored, the text stays, so that
    // a change to a cloud and back doesn't lose it.
    if (const QString stored = m_configMgr.getEnterpriseServer(); id == Option_Private && !stored.isEmpty()) {
        ui->lineEdit->setText(stored);
    }
}

void SettingWgt::on_cancelBtn_2_clicked()
{
    emit sig_closeDialog();
}

void SettingWgt::on_serverOkBtn_clicked()
{
    const QString stored = m_configMgr.getDeployMode();
    if (!ui->enterpriseCheckBox->isChecked()) {
        const QString mode = ui->jcCheckBox->isChecked() ? SPECIALIZED : PUBLIC;
        // Nothing would change, so no restart is offered.
        if (stored == mode) {
            emit sig_closeDialog();
        } else {
            // The callback holds a copy of the mode and opens its own WqConfigMgr, so it doesn't
            // depend on this page.
            offerRestart([mode] {
                WqConfigMgr config;
                config.setDeployMode(mode);
                config.setToken({}); // They belong to the other server.
                config.setClientServer({});
            });
        }
        return;
    }

    const QString address = ui->lineEdit->text().trimmed();
    // The address in use needs no second check.
    if (stored == PRIVATE && address == m_configMgr.getEnterpriseServer()) {
        emit sig_closeDialog();
    } else if (address.isEmpty()) {
        ui->lineEdit->setFocus();
    } else {
        // Kept apart from the field, which the user may edit while the check runs. Only the
        // address that was checked is offered afterwards.
        m_checkedServer = normalised(address);
        ui->lineEdit->setText(m_checkedServer);
        // Stays disabled until on_checkUrl, so that two checks never run at once and
        // m_checkedServer fits the result.
        ui->serverOkBtn->setEnabled(false);
        ui->serverOkBtn->setText(tr("Checking..."));
        m_serverOkWatcher.setFuture(QtConcurrent::run(check, m_checkedServer.toStdString()));
    }
}

void SettingWgt::on_checkUrl()
{
    // The button comes back before any of the exits below, or it would stay disabled after a
    // failure.
    ui->serverOkBtn->setEnabled(true);
    ui->serverOkBtn->setText(tr("OK"));
    if (!ui->enterpriseCheckBox->isChecked()) { // The user has chosen a cloud meanwhile.
        return;
    }
    if (const int result = m_serverOkWatcher.result(); result != SDK_OK) {
        WqMsgTip::instance()->addMsgTip(result == SDK_SERVICE_NOT_REACHABLE ? tr("The server is not accessible!")
                                                                            : tr("Server address error!"));
        return;
    }
    offerCheckedServer();
}

void SettingWgt::checkServer(const QString& url)
{
    // The request goes to the given url, but what is offered after a success is the address in the
    // field at this moment.
    m_checkedServer = normalised(ui->lineEdit->text().trimmed());
    ui->serverOkBtn->setEnabled(false);
    auto* network = new QNetworkAccessManager(this);
    QNetworkRequest request{QUrl(url)};
    // Qt's default limit. Without it a server that accepts the connection and stays silent would
    // leave the button disabled.
    request.setTransferTimeout();
    connect(network, &QNetworkAccessManager::finished, this, &SettingWgt::slot_onCheckServer);
    network->get(request);
}

void SettingWgt::slot_onCheckServer(QNetworkReply* reply)
{
    reply->manager()->deleteLater(); // And the reply with it.
    ui->serverOkBtn->setEnabled(true);
    const auto error = reply->error();
    // An answer alone isn't enough: its JSON must also name the type "SUCCESS".
    if (error == QNetworkReply::NoError && JsonReader::fromText(reply->readAll()).text("type") == "SUCCESS") {
        offerCheckedServer();
        return;
    }
    qDebug() << "Check Server Error ==" << error;
    // "Not found" is still an answer from a server, so the address is to blame. A refused
    // connection or a timeout counts as not accessible.
    const bool isReached = error == QNetworkReply::NoError || error == QNetworkReply::ContentNotFoundError;
    WqMsgTip::instance()->addMsgTip(isReached ? tr("Server address error!") : tr("The server is not accessible!"));
}

void SettingWgt::offerCheckedServer()
{
    // The address is copied, so a later check that changes m_checkedServer doesn't alter an offer
    // already made.
    offerRestart([address = m_checkedServer] {
        WqConfigMgr config;
        config.setEnterpriseServer(address);
        config.setDeployMode(PRIVATE);
        config.setToken({}); // They belong to the other server.
        config.setClientServer({});
        appContext()->setServer(address);
    });
}
