#pragma once

#include <string>

// Where a library for end-to-end encryption is to be attached. There is none: every operation fails and changes
// nothing, and callers treat what they wanted to encrypt or decrypt as refused.

namespace secsdk {
enum SDKLOGLEVEL { LOG_DEBUG, LOG_INFO, LOG_WARN, LOG_ERROR };
}

class cryptoSDK
{
public:
    struct cryptoInfo
    {
        std::string fields[6]; ///< their roles are the encryption library's
    };

    explicit cryptoSDK(const cryptoInfo& info);

    void initSDK(const cryptoInfo& info);
    void deinitSDK();
    std::string encrypt(const std::string& key, const std::string& data); ///< empty when it failed
    std::string decrypt(const std::string& key, const std::string& data); ///< empty when it failed
    bool getkey(const std::string& text);

private:
    cryptoInfo info;
};

extern cryptoSDK::cryptoInfo g_cryptoinfo; ///< of the object made last

// They return 0, or -1 when they failed.
int WqEncryptFile(const std::string& path, const std::string& roomId, std::string& encryptedPath, std::string& key);
int WqDecryptFile(const std::string& path, const std::string& roomId, const std::string& msgId, const std::string& key,
                  std::string& plainPath);

// The encryption library's own log lines
void callback_write_secsdk_log(secsdk::SDKLOGLEVEL level, const std::string& text);
void callback_write_log(secsdk::SDKLOGLEVEL level, const char* text);
