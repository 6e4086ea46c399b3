/*
 * Keeps the arguments of the form "--port=8080" as integers under their dashless names; text that
 * is no number counts as 0.
 */
#include "qorchat/wqcmdparser.h"

#include <QDebug>

WqCmdParser::WqCmdParser(int argc, char** argv)
{
    for (int index = 0; index < argc; ++index) {
        QStringList parts = QString::fromUtf8(argv[index]).split('=');
        if (parts.size() > 1 && parts[0].startsWith("--port")) {
            m_values.insert(parts[0].remove("--"), parts[1].toInt());
        }
    }
    qDebug() << "command line:" << m_values; // The other arguments may be links with tokens.
}
