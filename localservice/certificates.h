#pragma once

#include <string>

/// The service's own certificate authority, kept in a folder: "authority.pem" and "authority.key".
class Authority
{
public:
    struct Issued
    {
        std::string certificatePem;
        std::string keyPem;
    };

    /// Takes the one in the folder, or makes it. Throws std::runtime_error when that can't be done.
    explicit Authority(const std::string& folder);

    std::string file() const { return m_file; }

    /// A certificate for a server of these names ("DNS:localhost,IP:127.0.0.1"), good from a day ago until `days` from
    /// now; negative days give one that has run out.
    Issued issue(const std::string& names, int days = 365) const;

private:
    std::string m_file;
    Issued m_own;
};
