#include "wqqorlogic_interface.h"

#include "confsdk_names.h"
#include "wqconfsignaltojson.h"

void WqQorLogic_Interface::sendControlCommandResp(const std::string& cmdId, const std::string& operatorText,
                                                  const nlohmann::json& retData)
{
    const nlohmann::json payload{{"cmdId", cmdId}, {"operator", operatorText}, {"retCode", "OK"}, {"retData", retData}};
    m_confptr->sendToServer(QORCLOUD::CONF::CONTROLCOMMANDRESP,
                            WqConfSignalToJson::rabbitmqWrapper("id", {{"type", "MQ_CONFMGR"}, {"payload", payload}}));
}
