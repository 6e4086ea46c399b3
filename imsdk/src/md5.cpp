#include "md5.h"

#include <array>
#include <memory>
#include <openssl/evp.h>

namespace {

using Digest = std::array<unsigned char, 16>;

class Md5
{
public:
    Md5() { EVP_DigestInit_ex(m_context.get(), EVP_md5(), nullptr); }

    Md5& add(const void* data, std::size_t length)
    {
        EVP_DigestUpdate(m_context.get(), data, length);
        return *this;
    }

    Digest digest()
    {
        Digest digest{};
        EVP_DigestFinal_ex(m_context.get(), digest.data(), nullptr);
        return digest;
    }

private:
    std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> m_context{EVP_MD_CTX_new(), EVP_MD_CTX_free};
};

std::string hexadecimal(const Digest& digest)
{
    std::string text;
    for (const unsigned char byte : digest) {
        text += hb2hex(byte >> 4);
        text += hb2hex(byte);
    }
    return text;
}

} // namespace

void md5bin(const void* data, std::size_t length, unsigned char digest[16])
{
    const auto result = Md5().add(data, length).digest();
    std::copy(result.begin(), result.end(), digest);
}

std::string md5(const void* data, std::size_t length)
{
    return hexadecimal(Md5().add(data, length).digest());
}

std::string md5(const std::string& text)
{
    return md5(text.data(), text.size());
}

std::string md5file(const char* path)
{
    const std::unique_ptr<std::FILE, int (*)(std::FILE*)> file(std::fopen(path, "rb"), std::fclose);
    return file ? md5file(file.get()) : std::string();
}

std::string md5file(std::FILE* file)
{
    Md5 sum;
    std::array<char, 65536> block;
    while (const std::size_t length = std::fread(block.data(), 1, block.size(), file)) {
        sum.add(block.data(), length);
    }
    return std::ferror(file) ? std::string() : hexadecimal(sum.digest());
}

std::string md5sum6(const void* data, std::size_t length)
{
    static constexpr char alphabet[] = "0123456789abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ";
    const auto digest = Md5().add(data, length).digest();
    std::string code;
    for (std::size_t i = 0; i < 6; ++i) {
        code += alphabet[digest[i] % 62];
    }
    return code;
}

std::string md5sum6(const std::string& text)
{
    return md5sum6(text.data(), text.size());
}

char hb2hex(unsigned char byte)
{
    return "0123456789abcdef"[byte & 15];
}
