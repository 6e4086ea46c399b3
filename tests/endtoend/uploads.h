/*
 * Polls the service until an uploaded log archive is there, moves it out of the service's state
 * and unpacks it in memory into a map from path to content.
 */
#pragma once

#include "files.h"
#include "localservice.h"
#include "support/waiting.h"

#include <archive.h>
#include <archive_entry.h>
#include <QMap>

/// Waits for an archive of logs, and takes it away from the service. Gives its files by name.
inline QMap<QString, QByteArray> takeUpload(LocalService& service)
{
    std::string packed;
    waitFor([&] {
        service.run([&](State& state) {
            auto& logs = state.part<Files>().logs;
            // extract removes the entry as well as reading it, so the next call waits for another
            // upload.
            packed = logs.empty() ? "" : logs.extract(logs.begin()).mapped();
        });
        return !packed.empty();
    });
    const std::unique_ptr<archive, decltype(&archive_read_free)> reader(archive_read_new(), archive_read_free);
    archive_read_support_filter_all(reader.get());
    archive_read_support_format_tar(reader.get());
    // The reader works on packed's own bytes, so the string must stay unchanged until the reader
    // is done.
    archive_read_open_memory(reader.get(), packed.data(), packed.size());
    QMap<QString, QByteArray> files;
    for (archive_entry* entry = nullptr; archive_read_next_header(reader.get(), &entry) == ARCHIVE_OK;) {
        QByteArray& content = files[archive_entry_pathname(entry)];
        content.resize(int(archive_entry_size(entry)));
        archive_read_data(reader.get(), content.data(), std::size_t(content.size()));
    }
    return files;
}
