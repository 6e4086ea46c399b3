/*
 * Finds the text for an error code in the language set last. The first look-up merges two built-in
 * tables into one catalogue, which is only read afterwards and needs no lock then. A result number
 * is turned into its name first and then goes the same way.
 */
#include "qorerrcode.h"

#include "qorjson.h"

#include <mutex>

namespace {

struct Catalogue
{
    std::mutex mutex; // guards _lang
    std::string _lang = "cn";
    std::once_flag loaded;
    nlohmann::json _all_errcode;
};

// Never destroyed, since threads look texts up until the process ends.
Catalogue& catalogue()
{
    static auto* instance = new Catalogue;
    return *instance;
}

// The place is the SDK's result number.
constexpr const char* RESULT_NAMES[] = {
    "SDK_OK",
    "SDK_PARAMETER_ERROR",
    "SDK_SERVICE_NOT_REACHABLE",
    "SDK_SERVICE_RESPONSE_ERROR",
    "SDK_AUTH_FAILED",
    "SDK_INTERNAL_ERROR",
    "SDK_JSON_FORMAT_ERROR",
    "SDK_ERROR_FROM_SERVER",
    "SDK_NETWORK_TIMEOUT",
    "SDK_UNSUITABLE_SERVER",
    "SDK_UNINITIALIZED",
    "SDK_UNIMPLEMENT",
    "SDK_NO_PERMISSION",
    "SDK_USER_NOT_FOUND",
};

} // namespace

int QorErrcodeHelper::set_language(const std::string& lang)
{
    const std::lock_guard lock(catalogue().mutex);
    catalogue()._lang = lang;
    return 0;
}

int QorErrcodeHelper::load_fallback_file()
{
    std::call_once(catalogue().loaded, [] {
        auto all = g_server_errcode_fallback;
        // Where both tables have the same code, the SDK's entry replaces the server's.
        all.update(g_sdk_errcode_fallback);
        catalogue()._all_errcode = std::move(all);
    });
    return 0;
}

std::string QorErrcodeHelper::get_errmsg_from_code(const std::string& code)
{
    load_fallback_file();
    if (code == "SUCCESS") {
        return {};
    }
    std::string lang;
    {
        const std::lock_guard lock(catalogue().mutex);
        // Copied, so that the look-up below runs without the lock and a change of language can't
        // touch the text in use.
        lang = catalogue()._lang;
    }
    return Qor::Json::text(Qor::Json::member(catalogue()._all_errcode, code.c_str()), lang.c_str(), code);
}

std::string QorErrcodeHelper::get_errmsg_from_code(int number)
{
    // With 14 names, 1 to 13 are looked up, 4 as "SDK_AUTH_FAILED". 0 stands for success and gives
    // an empty text, as does any number outside the table.
    if (number <= 0 || std::size_t(number) >= std::size(RESULT_NAMES)) {
        return {};
    }
    return get_errmsg_from_code(std::string(RESULT_NAMES[number]));
}
