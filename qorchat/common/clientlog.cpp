#include "common/clientlog.h"

#include "instance.h"
#include "qorsecrets.h"

#include <algorithm>
#include <cstdio>
#include <iterator>
#include <mutex>
#include <QDateTime>
#include <QDir>
#include <QRegularExpression>
#include <QStandardPaths>

// Messages come from every thread, also while the process ends: nothing of this is ever destroyed.
QString& global_loglevel = *new QString;
QString& global_cacheLocation = *new QString;
QString& global_appStartTime = *new QString;
QFile& global_logfile = *new QFile;

namespace {

std::mutex& logMutex = *new std::mutex;

struct Level
{
    const char* word;
    QtMsgType type;
};
const Level LEVELS[] = {{"DEBUG", QtDebugMsg},
                        {"INFO", QtInfoMsg},
                        {"WARNING", QtWarningMsg},
                        {"CRITICAL", QtCriticalMsg},
                        {"FATAL", QtFatalMsg}};

QString lineOf(const Level& level, const QMessageLogContext& context, const QString& message)
{
    const QString file = QString::fromUtf8(context.file).section(QDir::separator(), -1);
    const QString function = QString::fromUtf8(context.function).section('(', 0, 0).section(' ', -1);
    const bool isRed = level.type == QtCriticalMsg || message.contains("error", Qt::CaseInsensitive);
    return (isRed ? "\033[31m" : "") +
           QString("%1 [%2] [%3 %4 %5] %6\n")
               .arg(QDateTime::currentDateTime().toString("MM-dd,HH:mm:ss.zzz"), level.word, file, function,
                    QString::number(context.line), maskSecrets(message)) +
           "\033[0m";
}

bool openForTheOwner(QFile& file)
{
    return file.open(QIODevice::ReadWrite | QIODevice::Append) &&
           file.setPermissions(QFile::ReadOwner | QFile::WriteOwner);
}

} // namespace

QString clientLogFolder()
{
    const std::lock_guard<std::mutex> lock(logMutex);
    return QFileInfo(global_logfile.fileName()).path();
}

void startLogFile(bool programStart)
{
    const QString now = QDateTime::currentDateTime().toString("yyyy-MM-dd-hh-mm-ss-zzz");
    if (programStart) {
        global_cacheLocation = QStandardPaths::writableLocation(QStandardPaths::CacheLocation);
        global_appStartTime = now;
    }
    const QString folder = global_cacheLocation + (programStart ? "/applog" : "");
    QDir().mkpath(folder);
    const QString path = folder + QDir::separator() + GetBundleIdentifier() + '.' + now + ".log";

    // Nothing that might log may happen under the lock.
    const std::lock_guard<std::mutex> lock(logMutex);
    global_logfile.close();
    global_logfile.setFileName(path);
}

void mainexit()
{
    const std::lock_guard<std::mutex> lock(logMutex);
    global_logfile.close();
    for (int line = 0; line < 3; ++line) {
        std::puts("main==================exit");
    }
}

void myMessageOutput(QtMsgType type, const QMessageLogContext& context, const QString& message)
{
    const auto* level =
        std::find_if(std::begin(LEVELS), std::end(LEVELS), [&](const Level& known) { return known.type == type; });
    const bool isWanted = global_loglevel.compare("TRUE", Qt::CaseInsensitive) == 0 ||
                          global_loglevel.compare(level->word, Qt::CaseInsensitive) == 0;
    if (!isWanted) {
        return;
    }
    const QByteArray line = lineOf(*level, context, message).toUtf8();

    const std::lock_guard<std::mutex> lock(logMutex);
    std::fwrite(line.constData(), 1, static_cast<std::size_t>(line.size()), stderr);
    if (!global_logfile.isOpen() && !openForTheOwner(global_logfile)) {
        std::fprintf(stderr, "[[[[[ %d ]]]]]\n", global_logfile.error());
        return;
    }
    global_logfile.write(line);
    global_logfile.flush();
}

QString maskSecrets(const QString& message)
{
    // A name, then ":" or "=" and a value; or, as in qDebug() << "token" << token, a quoted value behind a blank. JSON
    // within a quoted text has its own quotes escaped. A quoted value ends where something else follows the quote, or
    // with a text that was cut off.
    static const auto& secret = *new QRegularExpression(
        QString(R"re(((?:%1)[\w-]*\\*"?))re"
                R"re((?:(\s*[:=]\s*|,\s*QVariant\(\w+,\s*))re"
                R"re((?:\\*".*?(?:\\*"(?=[\s,;&)}\]]|$)|$)|[\[{][^\]}]*|(?!true|false)[^\s,;&)}\]"\\]+))re"
                R"re(|(\s+)".*?(?:"(?=\s|$)|$)))re")
            .arg(QStringList(std::begin(Qor::SECRET_WORDS), std::end(Qor::SECRET_WORDS)).join('|')),
        QRegularExpression::CaseInsensitiveOption | QRegularExpression::DotMatchesEverythingOption);
    // Of a link, the scheme and the host remain: an invitation's passcode is in Base64.
    static const auto& link = *new QRegularExpression(
        R"re((:(?:\\*/){2})(?:[^\s"'<>\\/?#]*@[^\s"'<>\\]*|([^\s"'<>\\/?#@]*)(?:\\*[/?#])(?:[^\s"'<>\\]|\\+(?:/|u00))*+))re");
    return QString(message).replace(link, "\\1\\2/***").replace(secret, "\\1\\2\\3***");
}
