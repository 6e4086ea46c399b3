#pragma once

#include <string>

/// Joins a provisioning schema in a local file with the values that the service holds. It keeps nothing, and works on
/// any thread. Every result is empty where an input can't be used. Nothing in the client uses it.
class ProvisionInterface
{
public:
    static ProvisionInterface* instance();

    /// The translated items, each with the service's value if its constraints accept that, as JSON text.
    std::string mergeSchema(const std::string& serverSchema, const std::string& clientSchemaPath,
                            const std::string& sysLang) const;
    /// The items with their labels and categories from the file that has "client-provision-translate" in its path for
    /// "client-provision".
    std::string translateSchema(const std::string& clientSchemaPath, const std::string& sysLang) const;
    std::string readFileIntoString(const std::string& path) const;
};

/// Everywhere, but not within what it has put in.
void replace_str(std::string& text, const std::string& from, const std::string& to);
