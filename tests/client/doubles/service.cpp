/*
 * Answers the SDK's tenant and sign-on look-ups from the script in the one Service that tests fill
 * beforehand.
 */
#include "client/doubles/service.h"

#include "sdkmanager.h"

Service& Service::instance()
{
    static Service service;
    return service;
}

// The program's own functions go before the library's.
int QORCLOUD::SDKManager::getTenantDetailInfo(const std::string&, const std::string& type, const std::string& data,
                                              std::string& detail, std::string& errMsg)
{
    // Copied before beforeAnswer runs, so a test may script the next answer there, or hold this
    // one up, without changing it.
    const auto [result, text, error] = Service::instance().tenants;
    Service::instance().askedFor = type + ' ' + data;
    Service::instance().beforeAnswer();
    detail = text;
    errMsg = error;
    return result;
}

int QORCLOUD::SDKManager::getSSOLoginUrl(const std::string&, std::string, std::string& url)
{
    url = Service::instance().signOnPage.text;
    return Service::instance().signOnPage.result;
}
