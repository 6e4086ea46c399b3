/*
 * Tells listeners about sign-ins and sign-outs, looks up people and sessions, and makes the random
 * tokens and digests that the account handlers compare. The State methods take no lock, so their
 * caller must hold the mutex.
 */
#include "state.h"

#include <algorithm>
#include <openssl/evp.h>
#include <openssl/hmac.h>
#include <openssl/rand.h>

namespace {

std::string hex(const unsigned char* bytes, std::size_t size)
{
    static const char digits[] = "0123456789abcdef";
    std::string text;
    for (std::size_t i = 0; i < size; ++i) {
        // The high half comes first: the byte 0xA7 gives "a7".
        text += digits[bytes[i] >> 4];
        text += digits[bytes[i] & 15];
    }
    return text;
}

} // namespace

void State::push(const std::string& userId, const std::string& eventName, const nlohmann::json& args,
                 const char* collection)
{
    const std::string fullName = eventName.find('/') == std::string::npos ? userId + "/" + eventName : eventName;
    for (const auto& [peer, session] : sessions) {
        if (session.userId == userId)
            send(peer, collection, fullName, args);
    }
}

void State::signedIn(Session& session)
{
    for (const auto& listener : onSignedIn)
        listener(session);
}

void State::signedOut(Session& session)
{
    // Relies on userId still being set, so callers clear the session only after this.
    if (session.userId.empty())
        return;
    for (const auto& listener : onSignedOut)
        listener(session);
}

bool State::isOnline(const std::string& userId) const
{
    return std::any_of(sessions.begin(), sessions.end(),
                       [&](const auto& entry) { return entry.second.userId == userId; });
}

// Compares the whole account, case included, and returns null if none matches. The pointer leads
// into the map and stays good until that person is removed.
Person* State::personByAccount(const std::string& account)
{
    for (auto& [id, person] : people) {
        if (person.account == account)
            return &person;
    }
    return nullptr;
}

// Gives two digits for each byte, so 24 bytes make a token of 48 characters.
std::string randomHex(std::size_t bytes)
{
    std::string random(bytes, '\0');
    auto* data = reinterpret_cast<unsigned char*>(random.data());
    RAND_bytes(data, static_cast<int>(bytes));
    return hex(data, bytes);
}

std::string sha256Hex(const std::string& text)
{
    // The buffer fits the largest digest; SHA-256 fills 32 bytes, and size tells hex() to stop
    // there.
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned size = 0;
    EVP_Digest(text.data(), text.size(), digest, &size, EVP_sha256(), nullptr);
    return hex(digest, size);
}

std::string hmacSha256Hex(const std::string& key, const std::string& text)
{
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned size = 0;
    HMAC(EVP_sha256(), key.data(), static_cast<int>(key.size()), reinterpret_cast<const unsigned char*>(text.data()),
         text.size(), digest, &size);
    return hex(digest, size);
}
