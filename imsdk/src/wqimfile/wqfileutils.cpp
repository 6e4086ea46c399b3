/*
 * Takes local paths apart as text and does small jobs on the disk. The Linux class cuts at the
 * last separator that the virtual split() gives, so the Windows class reuses name() and
 * parentPath() by changing that separator. Disk failures come back as values, such as -1, false or
 * an empty string.
 */
#include "wqfileutils.h"

#include <cstdio>
#include <filesystem>
#include <fmt/format.h>
#include <fstream>
#include <sstream>
#include <sys/stat.h>

namespace QORCLOUD::IM {

std::int64_t WqFileUtilsLinuxImpl::filesize()
{
    struct stat status{};
    return stat(m_path.c_str(), &status) == 0 ? std::int64_t(status.st_size) : -1;
}

std::string WqFileUtilsLinuxImpl::fileSubfix()
{
    // Looks at the name alone, so "/a.b/c" gives "bin" and "x.tar.gz" gives "gz".
    const auto last = name();
    const auto dot = last.rfind('.');
    return dot == std::string::npos ? "bin" : last.substr(dot + 1);
}

bool WqFileUtilsLinuxImpl::renameto(const std::string& to)
{
    // From "/tmp/a.txt", "b.txt" becomes "/tmp/b.txt". m_path keeps the old path afterwards.
    const bool absolute = to.compare(0, 1, split()) == 0;
    return renameto(m_path, absolute ? to : parentPath() + to);
}

bool WqFileUtilsLinuxImpl::renameto(const std::string& from, const std::string& to)
{
    return std::rename(from.c_str(), to.c_str()) == 0;
}

bool WqFileUtilsLinuxImpl::remove(const std::string& path)
{
    return std::remove((path.empty() ? m_path : path).c_str()) == 0;
}

std::string WqFileUtilsLinuxImpl::name()
{
    return m_path.substr(parentPath().size());
}

std::string WqFileUtilsLinuxImpl::parentPath()
{
    // Without a separator rfind() gives npos, and npos + 1 is 0: the folder is empty and name() is
    // the whole path.
    return m_path.substr(0, m_path.rfind(split()) + 1);
}

std::string WqFileUtilsWinImpl::fileSubfix()
{
    return m_path.substr(m_path.rfind('.') + 1);
}

bool WqFileUtilsWinImpl::remove(const std::string& path)
{
    return std::remove(path.c_str()) == 0;
}

bool fileExist(const std::string& path)
{
    return std::ifstream(path).is_open();
}

std::string readFileIntoString(const std::string& path)
{
    std::ostringstream content;
    content << std::ifstream(path, std::ios::binary).rdbuf();
    return content.str();
}

bool createDir(const std::string& path)
{
    // A folder that exists already is no error, so repeated calls succeed.
    std::error_code error;
    std::filesystem::create_directories(path, error);
    if (error) {
        std::fprintf(stderr, "mkdir   error: %s\n", error.message().c_str());
    }
    return !error;
}

std::string cleansubfix(const std::string& path)
{
    const auto slash = path.rfind('/');
    const auto dot = path.rfind('.');
    // The dot must come after the last slash: "/a.b/c" stays whole, while "/a/c.txt" becomes
    // "/a/c".
    const bool inName = dot != std::string::npos && (slash == std::string::npos || dot > slash);
    return inName ? path.substr(0, dot) : path;
}

std::vector<std::string> split(const std::string& text, char separator)
{
    std::vector<std::string> pieces;
    std::istringstream stream(text);
    // With a comma, "a,,b," gives "a", "" and "b"; an empty text gives no pieces.
    for (std::string piece; std::getline(stream, piece, separator);) {
        pieces.push_back(piece);
    }
    return pieces;
}

std::string join(const std::vector<std::string>& pieces, const std::string& separator)
{
    return fmt::to_string(fmt::join(pieces, separator));
}

} // namespace QORCLOUD::IM
