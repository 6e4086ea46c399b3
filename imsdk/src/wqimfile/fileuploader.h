#pragma once

#include "wqnetfile.h"

namespace QORCLOUD::IM {

/// One upload of file.uploadPath into a chat room: the file is announced, sent whole and declared complete.
class FileUploader
{
public:
    explicit FileUploader(const WqNETFile& record)
        : file(record)
    {
    }

    /// True when all three steps succeeded; then file.fileId is the service's id. When the service refused the file,
    /// file.errorType and file.errorMsg tell why.
    bool start() { return checkReady_() && upload() && finished(); }

    bool checkReady_();
    bool upload();
    bool finished();

    WqNETFile file;

private:
    std::string address(const std::string& path) const;
};

} // namespace QORCLOUD::IM
