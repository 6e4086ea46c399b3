#pragma once

#include <QFile>
#include <QtGlobal>

// The log of the whole client: every message of Qt goes through one handler to the standard error output and to the
// current log file.
//
//     startLogFile(true);
//     global_loglevel = WqConfigMgr().loglevel();
//     qInstallMessageHandler(myMessageOutput);
//     …
//     qInstallMessageHandler(nullptr); // before main() returns

/// "DEBUG", "INFO", "WARNING", "CRITICAL" or "FATAL" lets that one kind through, "TRUE" all of them; anything else
/// silences the log. Written before other threads start.
extern QString& global_loglevel;
/// Where the log files lie, and when the program was started.
extern QString& global_cacheLocation;
extern QString& global_appStartTime;
/// The current log file. It is opened by the first line, and changes at midnight: clientLogFolder() tells its folder to
/// any thread.
extern QFile& global_logfile;
QString clientLogFolder();

/// From now on, lines go to a new file: at the program's start in the folder "applog", later beside that.
void startLogFile(bool programStart);
/// Closes the log file, and marks the end on the standard output.
void mainexit();

/// Passwords, tokens and the like never reach the log: what follows such a name is replaced by "***".
void myMessageOutput(QtMsgType type, const QMessageLogContext& context, const QString& message);
QString maskSecrets(const QString& message);
