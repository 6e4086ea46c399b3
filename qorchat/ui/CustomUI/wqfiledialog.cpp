#include "ui/CustomUI/wqfiledialog.h"

#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"

#include <QDir>
#include <QFile>
#include <QFileDialog>
#include <QSaveFile>

namespace {

QString historyFile()
{
    return appContext()->myPath() + QDir::separator() + "FileDirHistory.ini";
}

void remember(const QString& file)
{
    if (!file.isEmpty()) {
        WqFileDialog::setFileDirHistory(QFileInfo(file).absolutePath() + '/');
    }
}

} // namespace

QString WqFileDialog::getSaveFileName(QWidget* parent, const QString& caption, const QString& dir,
                                      const QString& filter)
{
    const QString file = QFileDialog::getSaveFileName(parent, caption, getFileDirHistory() + dir, filter);
    remember(file);
    return file;
}

QStringList WqFileDialog::getOpenFileNames(QWidget* parent, const QString& caption, const QString&,
                                           const QString& filter)
{
    const QStringList files = QFileDialog::getOpenFileNames(parent, caption, getFileDirHistory(), filter);
    remember(files.value(0));
    return files;
}

QString WqFileDialog::getOpenFileName(QWidget* parent, const QString& caption, const QString&, const QString& filter)
{
    const QString file = QFileDialog::getOpenFileName(parent, caption, getFileDirHistory(), filter);
    remember(file);
    return file;
}

QString WqFileDialog::getFileDirHistory()
{
    QFile file(historyFile());
    if (!file.open(QIODevice::ReadOnly)) {
        return {};
    }
    const QByteArray bytes = file.readAll();
    return QString::fromUtf8(bytes.constData()); // up to the first zero byte
}

void WqFileDialog::setFileDirHistory(QString folder)
{
    const QString path = historyFile();
    QDir().mkpath(QFileInfo(path).path());
    QSaveFile file(path);
    if (file.open(QIODevice::WriteOnly)) {
        file.write(folder.toUtf8());
        file.commit();
    }
}
