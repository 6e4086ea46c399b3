/*
 * Makes a self-signed certificate authority, keeps it as two PEM files and signs server
 * certificates with it. The constructor loads the pair or has make() build one and write() store
 * it; issue() then hands that pair to make() as the issuer. Between these steps keys and
 * certificates are PEM text, and only make() turns them into OpenSSL objects. Steps checked by
 * require() end in an exception when they fail.
 */
#include "certificates.h"

#include <cerrno>
#include <fcntl.h>
#include <filesystem>
#include <fstream>
#include <memory>
#include <openssl/bio.h>
#include <openssl/evp.h>
#include <openssl/pem.h>
#include <openssl/rand.h>
#include <openssl/x509v3.h>
#include <sstream>
#include <stdexcept>
#include <unistd.h>

namespace {

// Makes a deleter type out of an OpenSSL free function, so that the pointers below release their
// object on every way out, exceptions included.
template<auto release>
struct Release
{
    template<class T>
    void operator()(T* object) const
    {
        release(object);
    }
};
using Key = std::unique_ptr<EVP_PKEY, Release<EVP_PKEY_free>>;
using Certificate = std::unique_ptr<X509, Release<X509_free>>;
using Memory = std::unique_ptr<BIO, Release<BIO_free_all>>;

constexpr long DAY = 24 * 60 * 60;

void require(bool done, const char* what)
{
    if (!done) {
        throw std::runtime_error(std::string("the certificate authority can't ") + what);
    }
}

template<class Write>
std::string pem(Write write)
{
    Memory memory(BIO_new(BIO_s_mem()));
    require(memory && write(memory.get()) == 1, "write PEM text");
    // The text belongs to the memory BIO, so the return copies it into a string before the BIO
    // goes.
    char* text = nullptr;
    const long size = BIO_get_mem_data(memory.get(), &text);
    return {text, static_cast<std::size_t>(size)};
}

// The BIO reads from the string without copying it, so the text must outlive it.
Memory reader(const std::string& text)
{
    return Memory(BIO_new_mem_buf(text.data(), static_cast<int>(text.size())));
}

void addExtension(X509* certificate, X509* issuer, int id, const std::string& value)
{
    X509V3_CTX context;
    X509V3_set_ctx(&context, issuer, certificate, nullptr, nullptr, 0);
    std::unique_ptr<X509_EXTENSION, Release<X509_EXTENSION_free>> extension(
        X509V3_EXT_conf_nid(nullptr, &context, id, value.c_str()));
    require(extension && X509_add_ext(certificate, extension.get(), -1) == 1, "describe a certificate");
}

/// A certificate signed by the issuer, or by itself without one.
Authority::Issued make(const std::string& name, const std::string& names, int days, const Authority::Issued* issuer)
{
    Key key(EVP_EC_gen("P-256"));
    Certificate certificate(X509_new());
    require(key && certificate, "make a key");
    // The field counts from zero: 2 means X.509 version 3, which extensions need.
    X509_set_version(certificate.get(), 2);
    std::uint64_t serial = 0;
    RAND_bytes(reinterpret_cast<unsigned char*>(&serial), sizeof serial);
    ASN1_INTEGER_set_uint64(X509_get_serialNumber(certificate.get()), serial >> 1);
    // With 365 days it runs from one day ago to 365 days ahead. With -1 it runs from two days ago
    // to one day ago, so the start stays before the end.
    X509_gmtime_adj(X509_getm_notBefore(certificate.get()), (days < 0 ? 2 * days : -1) * DAY);
    X509_gmtime_adj(X509_getm_notAfter(certificate.get()), days * DAY);
    X509_set_pubkey(certificate.get(), key.get());
    X509_NAME_add_entry_by_txt(X509_get_subject_name(certificate.get()), "CN", MBSTRING_UTF8,
                               reinterpret_cast<const unsigned char*>(name.c_str()), -1, -1, 0);

    Key issuerKey;
    Certificate issuerCertificate;
    if (issuer) {
        issuerKey.reset(PEM_read_bio_PrivateKey(reader(issuer->keyPem).get(), nullptr, nullptr, nullptr));
        issuerCertificate.reset(PEM_read_bio_X509(reader(issuer->certificatePem).get(), nullptr, nullptr, nullptr));
        require(issuerKey && issuerCertificate, "read its own key");
    }
    X509* signer = issuer ? issuerCertificate.get() : certificate.get();
    X509_set_issuer_name(certificate.get(), X509_get_subject_name(signer));
    // The order counts: "hash" is taken from the public key set above, and the authority
    // identifier from the signer's subject identifier. A self-signed certificate is its own
    // signer, so it must have the first before the second.
    addExtension(certificate.get(), signer, NID_subject_key_identifier, "hash");
    addExtension(certificate.get(), signer, NID_authority_key_identifier, "keyid:always");
    if (issuer) {
        addExtension(certificate.get(), signer, NID_basic_constraints, "critical,CA:FALSE");
        addExtension(certificate.get(), signer, NID_key_usage, "critical,digitalSignature");
        addExtension(certificate.get(), signer, NID_ext_key_usage, "serverAuth");
        addExtension(certificate.get(), signer, NID_subject_alt_name, names);
    } else {
        addExtension(certificate.get(), signer, NID_basic_constraints, "critical,CA:TRUE");
        addExtension(certificate.get(), signer, NID_key_usage, "critical,keyCertSign,cRLSign");
    }
    // The signature covers all fields and extensions, so it comes last.
    require(X509_sign(certificate.get(), issuer ? issuerKey.get() : key.get(), EVP_sha256()) > 0, "sign");
    return {pem([&](BIO* out) { return PEM_write_bio_X509(out, certificate.get()); }), pem([&](BIO* out) {
                return PEM_write_bio_PrivateKey(out, key.get(), nullptr, nullptr, 0, nullptr, nullptr);
            })};
}

// A missing file gives an empty text, not an error; the constructor takes that as a sign that
// there is no authority yet.
std::string read(const std::string& file)
{
    std::ifstream in(file, std::ios::binary);
    std::ostringstream text;
    text << in.rdbuf();
    return text.str();
}

/// Whole or not at all, and readable by the owner alone.
void write(const std::string& file, const std::string& text)
{
    // A second process writes to another name, and the rename within the folder puts the finished
    // file in place in one step.
    const std::string fresh = file + "." + std::to_string(getpid());
    const int handle = open(fresh.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
    require(handle >= 0, "write its folder");
    const bool written = ::write(handle, text.data(), text.size()) == static_cast<ssize_t>(text.size());
    close(handle);
    require(written && rename(fresh.c_str(), file.c_str()) == 0, "write its folder");
}

} // namespace

Authority::Authority(const std::string& folder)
    : m_file(folder + "/authority.pem")
{
    std::filesystem::create_directories(folder);
    const std::string keyFile = folder + "/authority.key";
    m_own = {read(m_file), read(keyFile)};
    if (!m_own.certificatePem.empty() && !m_own.keyPem.empty()) {
        return;
    }
    // Both are made anew even if only one is missing, since key and certificate belong together.
    // Certificates from a former authority don't verify against the new one.
    m_own = make("Local conferencing service authority", {}, 3650, nullptr);
    write(keyFile, m_own.keyPem);
    write(m_file, m_own.certificatePem);
}

Authority::Issued Authority::issue(const std::string& names, int days) const
{
    return make("Local conferencing service", names, days, &m_own);
}
