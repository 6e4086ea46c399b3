#pragma once

#include <cstdint>
#include <string>
#include <utility>
#include <vector>

namespace QORCLOUD::IM {

/// Answers about one local path. Nothing is normalised.
class WqFileUtils
{
public:
    explicit WqFileUtils(std::string path)
        : m_path(std::move(path))
    {
    }
    virtual ~WqFileUtils() = default;

    virtual std::int64_t filesize() { return 0; } ///< -1 when there is no such file or no access
    virtual std::string fileSubfix() { return {}; }
    virtual std::string filePrefix() { return {}; }
    virtual std::string split() { return {}; } ///< what separates folders
    virtual bool renameto(const std::string& /*to*/) { return false; }
    virtual bool renameto(const std::string& /*from*/, const std::string& /*to*/) { return false; }
    virtual bool remove(const std::string& /*path*/) { return false; }
    virtual std::string name() { return {}; }
    virtual std::string parentPath() { return {}; } ///< with the separator at its end

protected:
    std::string m_path;
};

class WqFileUtilsLinuxImpl : public WqFileUtils
{
public:
    using WqFileUtils::WqFileUtils;

    std::int64_t filesize() override;
    std::string fileSubfix() override; ///< "bin" when the name has none
    std::string split() override { return "/"; }
    bool renameto(const std::string& to) override; ///< a relative path stays in the file's own folder
    bool renameto(const std::string& from, const std::string& to) override; ///< replaces what is there
    bool remove(const std::string& path) override;                          ///< the object's own file for an empty path
    std::string name() override;
    std::string parentPath() override;
};

/// For paths with backslashes.
class WqFileUtilsWinImpl : public WqFileUtilsLinuxImpl
{
public:
    using WqFileUtilsLinuxImpl::WqFileUtilsLinuxImpl;

    std::string fileSubfix() override; ///< the whole path when it has no dot
    std::string split() override { return "\\"; }
    bool remove(const std::string& path) override;
};

/// Whether the file opens for reading.
bool fileExist(const std::string& path);

/// Empty when the file can't be opened.
std::string readFileIntoString(const std::string& path);

/// Whether the folder and all above it are there afterwards.
bool createDir(const std::string& path);

/// The path without the extension of its last component.
std::string cleansubfix(const std::string& path);

/// The pieces between the separators; an empty last one is left out.
std::vector<std::string> split(const std::string& text, char separator);
std::string join(const std::vector<std::string>& pieces, const std::string& separator);

} // namespace QORCLOUD::IM
