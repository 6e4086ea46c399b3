/*
 * Offers error texts to the SDK's users by passing each request on to QorErrcodeHelper, with
 * language names translated into that helper's keys.
 */
#include "qorerrcode.h"
#include "qorlogger.h"
#include "transsdk.h"

namespace QORCLOUD {

int setErrMsgLanguage(const std::string& lang)
{
    static constexpr const char* KEYS[][2] = {{"zh_cn", "cn"}, {"zh_tw", "tw"}, {"en_us", "en"}};
    QOR_DEBUG("{}() enter", __func__);
    QOR_DEBUG("lang={}", lang);
    // The match is exact: "zh_tw" sets "tw", while "zh_TW" matches nothing, gives -1 and leaves
    // the language as it was.
    for (const auto& [name, key] : KEYS) {
        if (lang == name) {
            return QorErrcodeHelper::set_language(key);
        }
    }
    return -1;
}

std::string getErrMsgFromId(const std::string& code)
{
    return QorErrcodeHelper::get_errmsg_from_code(code);
}

std::string getErrMsgFromId(int code)
{
    return QorErrcodeHelper::get_errmsg_from_code(code);
}

} // namespace QORCLOUD
