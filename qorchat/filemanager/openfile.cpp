/*
 * Opens files through the desktop, but only those that pass a check of their type. openWithDesktop
 * first asks isOnlyShown, which judges a file by its content and by its name; for one that fails,
 * the folder is opened instead. One that passes goes as a URL to handToDesktop, which runs
 * xdg-open beneath a shell. The outcome comes later through signals, so the owner's thread needs a
 * running event loop.
 */
#include "filemanager/openfile.h"

#include <algorithm>
#include <chrono>
#include <QDesktopServices>
#include <QFileInfo>
#include <QMimeDatabase>
#include <QProcess>
#include <QTimer>
#include <QUrl>

namespace {

/// An opener that still runs by then has become the program.
constexpr std::chrono::seconds OPENER_LIMIT(3);

/// A name that ends with "*" stands for all that begin so.
const QLatin1String SHOWN[] = {
    QLatin1String("image/*"),
    QLatin1String("audio/*"),
    QLatin1String("video/*"),
    QLatin1String("text/plain"),
    QLatin1String("text/csv"),
    QLatin1String("text/html"),
    QLatin1String("text/markdown"),
    QLatin1String("text/rtf"),
    QLatin1String("text/tab-separated-values"),
    QLatin1String("text/calendar"),
    QLatin1String("text/vcard"),
    QLatin1String("text/x-log"),
    QLatin1String("text/css"),
    QLatin1String("text/vtt"),
    QLatin1String("text/x-bibtex"),
    QLatin1String("text/x-c++*"),
    QLatin1String("text/x-chdr"),
    QLatin1String("text/x-csharp"),
    QLatin1String("text/x-csrc"),
    QLatin1String("text/x-java"),
    QLatin1String("text/x-patch"),
    QLatin1String("text/x-readme"),
    QLatin1String("text/x-tex"),
    QLatin1String("message/rfc822"),
    QLatin1String("application/json"),
    QLatin1String("application/schema+json"), // Any JSON file's name could stand for one.
    QLatin1String("application/xml"),
    QLatin1String("application/pdf"),
    QLatin1String("application/rtf"),
    QLatin1String("application/epub+zip"),
    QLatin1String("application/sql"),
    QLatin1String("application/x-subrip"),
    QLatin1String("application/x-yaml"),
    QLatin1String("application/yaml"),
    QLatin1String("application/vnd.apple.*"),
    QLatin1String("application/msword*"),
    QLatin1String("application/vnd.ms-excel*"),
    QLatin1String("application/vnd.ms-powerpoint*"),
    QLatin1String("application/vnd.ms-outlook"),
    QLatin1String("application/vnd.ms-publisher"),
    QLatin1String("application/vnd.ms-visio*"),
    QLatin1String("application/vnd.ms-word*"),
    QLatin1String("application/vnd.ms-works"),
    QLatin1String("application/vnd.ms-xpsdocument"),
    QLatin1String("application/oxps"),
    QLatin1String("application/x-mimearchive"),
    QLatin1String("application/x-ole-storage"), // Outlook's messages, where nothing knows their name.
    QLatin1String("application/vnd.openxmlformats-officedocument.*"),
    QLatin1String("application/vnd.oasis.opendocument.*"),
    QLatin1String("application/vnd.visio"),
    QLatin1String("application/wps-office.*"),
    QLatin1String("application/zip"),
    QLatin1String("application/gzip"),
    QLatin1String("application/x-7z-compressed"),
    QLatin1String("application/x-bzip*"),
    QLatin1String("application/x-compressed-tar"),
    QLatin1String("application/x-rar*"),
    QLatin1String("application/x-tar"),
    QLatin1String("application/x-xz*"),
    QLatin1String("application/vnd.rar"),
};

bool isShown(const QMimeType& type)
{
    return std::any_of(std::begin(SHOWN), std::end(SHOWN), [name = type.name()](const QLatin1String& shown) {
        return shown.endsWith('*') ? name.startsWith(shown.chopped(1)) : name == shown;
    });
}

bool runs(const QMimeType& type)
{
    const char* const kinds[] = {"application/x-executable", "application/x-sharedlib", "application/x-desktop",
                                 "application/x-ms-dos-executable"};
    // Inheritance counts too: a shell script's type is derived from application/x-executable, so
    // it is caught without being listed.
    return std::any_of(std::begin(kinds), std::end(kinds), [&](const char* kind) { return type.inherits(kind); });
}

} // namespace

bool isOnlyShown(const QString& path)
{
    // Some desktops go by the name, others by the content.
    const QMimeDatabase types;
    const QMimeType content = types.mimeTypeForFile(path, QMimeDatabase::MatchContent);
    const QList<QMimeType> byName = types.mimeTypesForFileName(QFileInfo(path).fileName());
    // Both halves must hold. A program named "photo.png" fails the first by its content, and a
    // launcher named "a.desktop" fails the second by its name. Content of an unknown kind passes
    // the first half, but then the name must vouch for it. If several types claim the name, all of
    // them must be shown ones; if none does, the content alone decides.
    return (isShown(content) || !runs(content)) &&
           (byName.isEmpty() ? isShown(content) : std::all_of(byName.begin(), byName.end(), isShown));
}

void handToDesktop(const QString& what, QObject* owner, const std::function<void(bool isTaken)>& onEnd)
{
    auto* const shell = new QProcess(owner);
    const auto end = [=](bool isTaken) {
        // Deleted later because this runs inside one of the shell's own signals.
        shell->deleteLater();
        onEnd(isTaken);
    };
    // A crash exit counts as taken, since that is how the kill at the time limit shows up here.
    // Otherwise the opener's exit code decides.
    QObject::connect(shell, qOverload<int, QProcess::ExitStatus>(&QProcess::finished), owner,
                     [=](int code, QProcess::ExitStatus status) { end(status == QProcess::CrashExit || code == 0); });
    QObject::connect(shell, &QProcess::errorOccurred, owner, [=](QProcess::ProcessError error) {
        if (error == QProcess::FailedToStart) { // Nothing finishes then.
            end(false);
        }
    });
    // The kill hits only the shell; the opener runs on in the background. The timer is tied to the
    // shell, so it does nothing once that is deleted. In the script below, the target arrives as
    // "$1" and not as part of the text, so spaces and quotes in it mean nothing to the shell; "sh"
    // merely fills $0.
    QTimer::singleShot(OPENER_LIMIT, shell, &QProcess::kill);
    // The shell tells how the opener ends, which outlives both the shell and the client.
    shell->start("/bin/sh", {"-c", R"(xdg-open "$1" >/dev/null 2>&1 & wait $!)", "sh", what});
}

bool openWithDesktop(const QString& path, QObject* owner, const std::function<void()>& onFailure)
{
    if (!isOnlyShown(path)) {
        QDesktopServices::openUrl(QUrl::fromLocalFile(QFileInfo(path).absolutePath()));
        return false;
    }
    // True below means only that the file was handed over. A failure is reported later through
    // onFailure, which isn't called when the folder was opened instead.
    handToDesktop(QUrl::fromLocalFile(path).toString(QUrl::FullyEncoded), owner, [onFailure](bool isTaken) {
        if (!isTaken) {
            onFailure();
        }
    });
    return true;
}
