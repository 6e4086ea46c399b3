// What the SDK answers and reports finds its handler here.

#include "business/sessionneeds.h"
#include "business/transferreport.h"
#include "business/wqqorchannelprocess.h"
#include "business/wqqorconfprocess.h"
#include "business/wqqormessagerecive.h"
#include "business/wqqoruiinterface.h"
#include "business/wqqoruserlistprocess.h"
#include "common/wqappcontext.h"
#include "confsdk_names.h"
#include "imsdk.h"
#include "tools/jsonreader.h"

#include <QDebug>
#include <QJsonDocument>

// A reply from a module other than these two is dropped.
void WqQorUIInterface::onReply(const std::string& module, const std::string& type, const std::string& data)
{
    if (module == "IM") {
        onIMCommond(type, data);
    } else if (module == "CONF") {
        onCtrlCommond(type, data);
    }
}

/// Every conference reply is handled on the business thread.
void WqQorUIInterface::onCtrlCommond(const std::string& type, const std::string& data)
{
    qDebug() << "onCtrlCommond"
             << "type: " << type.c_str() << data.size() << "bytes";
    emit sig_dealCommon(QString::fromStdString(type), QString::fromStdString(data));
}

/// What changes the session is taken at once; whoever hears of it finds it there.
void WqQorUIInterface::onIMCommond(const std::string& type, const std::string& data)
{
    using Take = bool (WqQorUIInterface::*)(const JsonReader&);
    // Each taker's result decides the further way of the reply: true passes it on as if it had no
    // taker, false keeps it here.
    static const std::map<std::string, Take> takers{
        {QORCLOUD::IM::USER::GETPROVISION, &WqQorUIInterface::takeProvisioning},
        {QORCLOUD::IM::USER::GETADVOPTION, &WqQorUIInterface::takeAdvancedOptions},
        {QORCLOUD::IM::USER::GETPRIVACYURL, &WqQorUIInterface::takePrivacyAddress},
        {QORCLOUD::IM::USER::GETUPDATEINFO, &WqQorUIInterface::takeUpdateInfo},
        {QORCLOUD::IM::USER::GETUPDATEINFOBEFORELOGIN, &WqQorUIInterface::takeUpdateInfo},
        {QORCLOUD::IM::USER::GETUPDATERESOURCES, &WqQorUIInterface::takeUpdateMode},
    };
    qDebug() << "onIMCommond"
             << "type: " << type.c_str() << data.size() << "bytes";
    const QString text = QString::fromStdString(data);
    // Leaves before the table, so neither sig_dealCommon nor the session's needs hear of a file
    // download.
    if (type == QORCLOUD::IM::CHAT::DOWNLOADFILE) {
        reportDownload(text);
        return;
    }
    const auto taker = takers.find(type);
    // A type without a taker is passed on before its text is parsed. With one, the taker runs
    // first: the provisioning is in the context when sig_dealCommon goes out, whereas a privacy
    // address, whose taker returns false, goes to the needs alone.
    if (taker == takers.end() || (this->*taker->second)(JsonReader::fromText(text))) {
        emit sig_dealCommon(QString::fromStdString(type), text);
    } else {
        // The needs are told on their own thread, with empty data because the reply has been dealt
        // with. The type is copied, since the reference may be gone by the time this runs.
        QMetaObject::invokeMethod(m_needs, [this, type] { m_needs->onReply(QString::fromStdString(type), {}); });
    }
}

// AV and GUI notifications go out unchanged, with their module's name. The other three have their
// own handlers, and an unknown module leaves just the line in the log.
void WqQorUIInterface::onNotify(const std::string& module, const std::string& type, const std::string& data)
{
    qDebug() << "onNotify" << module.c_str() << type.c_str() << data.size() << "bytes";
    if (module == "TRANSFER") {
        onTransNotify(type, data);
    } else if (module == "CONF") {
        onCtrlNotify(type, data);
    } else if (module == "IM") {
        onIMNotify(type, data);
    } else if (module == "AV" || module == "GUI") {
        emit sig_onNotify(module, type, data);
    }
}

void WqQorUIInterface::onIMNotify(const std::string& event, const std::string& data)
{
    emit sig_dealNotify(QString::fromStdString(event), QString::fromStdString(data));
}

void WqQorUIInterface::slot_onCommond(const QString& type, const QString& data)
{
    // tellRefusal reads this flag while deal runs, so it must be set before and cleared after.
    // Otherwise a later refusal, the first of its kind, would be kept from the user.
    m_isRepeatedRefusal = m_needs->isRepeated(type, data);
    deal(type, data);
    m_isRepeatedRefusal = false;
    // Comes after deal, so that the needs find the reply's content already taken.
    m_needs->onReply(type, data);
}

void WqQorUIInterface::tellRefusal(const QString& status, const QString& message)
{
    if (!m_isRepeatedRefusal) {
        emit sig_onCommonResult(status, message);
    }
}

// Works in two steps: the table of look-ups, then the chain of names below. A type found in the
// table goes through the chain as well.
void WqQorUIInterface::deal(const QString& type, const QString& data)
{
    using Deal = void (WqQorUIInterface::*)(const QString&);
    static const QMap<QString, Deal> lookUps{
        {QORCLOUD::IM::GROUP::GETROOMBYIDS, &WqQorUIInterface::deal_getRoomByids},
        {QORCLOUD::CONF::DeviceSearch, &WqQorUIInterface::deal_getDeviceList},
        {QORCLOUD::CONF::DeviceDetails, &WqQorUIInterface::deal_getDeviceDetails},
        {QORCLOUD::CONF::DeviceList, &WqQorUIInterface::deal_getDeviceBatch},
    };
    if (const Deal deal = lookUps.value(type)) {
        (this->*deal)(data);
    }

    // The exact names stand before the prefixes, so that an upload or a thumbnail would stay out
    // of takeChatReply even if its name began with "chat_".
    if (type == QORCLOUD::IM::CHAT::UPLOADFILE) {
        reportUpload(data, m_context->server());
    } else if (type == QORCLOUD::IM::CHAT::DOWNLOADThumbnailPIC) {
        reportThumbnail(data);
    } else if (type.startsWith("chat_")) {
        takeChatReply(type, data);
    } else if (type.startsWith("quivvelWhiteboard-") || type.startsWith("quivvelWhiteboardRecord_") ||
               type.startsWith("whiteboardRecord-")) {
        emit sig_onWhiteBoardOperation(type, data);
    } else if (!dispatchToSubProcess(type, data)) {
        qDebug() << "no handler for the reply" << type;
    }
}

// The first process that knows the command ends the search, so a command known to two of them
// reaches the earlier one: users, then groups, then conferences.
bool WqQorUIInterface::dispatchToSubProcess(const QString& command, const QString& data)
{
    return m_users->handleReturnDispath(command, data) || m_groups->handleReturnDispath(command, data) ||
           m_conferences->handleReturnDispath(command, data);
}

void WqQorUIInterface::slot_onNotify(const QString& eventname, const QString& data)
{
    // Any notification shows that the connection lives, so the count is reset before the text is
    // looked at, even if that proves to be no JSON and goes no further.
    setBeatHeartLostCount(0);
    if (!QJsonDocument::fromJson(data.toUtf8()).isNull()) {
        m_events->dispath_Quivvel(eventname, data);
    }
}
