#include "cryptosdk.h"

cryptoSDK::cryptoInfo g_cryptoinfo;

cryptoSDK::cryptoSDK(const cryptoInfo& info)
    : info(info)
{
    g_cryptoinfo = info;
    initSDK(info);
}

void cryptoSDK::initSDK(const cryptoInfo&) {}

void cryptoSDK::deinitSDK() {}

std::string cryptoSDK::encrypt(const std::string&, const std::string&)
{
    return {};
}

std::string cryptoSDK::decrypt(const std::string&, const std::string&)
{
    return {};
}

bool cryptoSDK::getkey(const std::string&)
{
    return false;
}

int WqEncryptFile(const std::string&, const std::string&, std::string&, std::string&)
{
    return -1;
}

int WqDecryptFile(const std::string&, const std::string&, const std::string&, const std::string&, std::string&)
{
    return -1;
}

void callback_write_secsdk_log(secsdk::SDKLOGLEVEL, const std::string&) {}

void callback_write_log(secsdk::SDKLOGLEVEL, const char*) {}
