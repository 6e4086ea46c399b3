#include "avengine_interface.h"

#include "qorjson.h"
#include "qorlogger.h"

namespace QORCLOUD {

AVEngine_Interface::AVEngine_Interface(NotifyCallback callback)
    : m_callback(std::move(callback))
{
    QOR_DEBUG("AVEngine_Interface::AVEngine_Interface construct ");
}

int AVEngine_Interface::sendNotify(const std::string& group, const std::string& type, const std::string& data)
{
    QOR_DEBUG("AVEngine_Interface::sendNotify, group:{}, type:{}, data:{}", group, type, Qor::Json::masked(data));
    m_callback(group, type, data);
    return 0;
}

} // namespace QORCLOUD
