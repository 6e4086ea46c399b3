/*
 * Runs the file dialogs and remembers the folder of the last choice. The public functions go
 * through choose, which reads the history, shapes the dialog, waits for the user and stores the
 * new folder. The history is a small text file in the current user's own directory, so it needs
 * the application's context.
 */
#include "ui/CustomUI/wqfiledialog.h"

#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "tools/savefile.h"
#include "ui/CommonUI/screenroom.h"

#include <QDir>
#include <QFile>
#include <QFileDialog>
#include <QHeaderView>
#include <QSaveFile>
#include <QTreeView>

namespace {

QString historyFile()
{
    return appContext()->myPath() + QDir::separator() + "FileDirHistory.ini";
}

/// Blocks the parent's window alone: a call can be answered meanwhile.
QStringList choose(QWidget* parent, const QString& caption, const QString& name, const QString& filter,
                   QFileDialog::FileMode mode)
{
    // The history ends with "/", so "/home/a/" and "x.txt" join to a full path. With an empty
    // history the bare name is left, and Qt picks the folder.
    QFileDialog dialog(parent, caption, WqFileDialog::getFileDirHistory() + name, filter);
    WqFileDialog::shape(&dialog);
    dialog.setWindowModality(Qt::WindowModal);
    dialog.setFileMode(mode);
    dialog.setAcceptMode(mode == QFileDialog::AnyFile ? QFileDialog::AcceptSave : QFileDialog::AcceptOpen);
    const QStringList files = dialog.exec() == QDialog::Accepted ? dialog.selectedFiles() : QStringList();
    if (!files.isEmpty()) {
        // Cancelling leaves the history alone. The folder of "/home/a/x.txt" is stored as
        // "/home/a/", with the slash that the next dialog relies on.
        WqFileDialog::setFileDirHistory(QFileInfo(files.first()).absolutePath() + '/');
    }
    return files;
}

} // namespace

QString WqFileDialog::getSaveFileName(QWidget* parent, const QString& caption, const QString& dir,
                                      const QString& filter)
{
    // The list is empty after cancelling, and value(0) then gives an empty string.
    return choose(parent, caption, dir, filter, QFileDialog::AnyFile).value(0);
}

QStringList WqFileDialog::getOpenFileNames(QWidget* parent, const QString& caption, const QString&,
                                           const QString& filter)
{
    return choose(parent, caption, {}, filter, QFileDialog::ExistingFiles);
}

QString WqFileDialog::getOpenFileName(QWidget* parent, const QString& caption, const QString&, const QString& filter)
{
    return choose(parent, caption, {}, filter, QFileDialog::ExistingFile).value(0);
}

void WqFileDialog::shape(QFileDialog* dialog)
{
    // The column of the dates in the file list.
    constexpr int DATES = 3;
    constexpr int AROUND = 32;
    constexpr QSize USUAL(870, 448);
    const auto* files = dialog->findChild<QTreeView*>("treeView");
    if (!files) { // The desktop's own dialog has none.
        return;
    }
    // A sample with two digits for day, month, hour and minute, so that it is about as wide as a
    // date gets in the user's own format.
    const QString date =
        QLocale::system().toString(QDateTime(QDate(2028, 12, 28), QTime(22, 58)), QLocale::ShortFormat);
    const int width = files->fontMetrics().horizontalAdvance(date) + AROUND;
    // Only ever widens the column.
    files->header()->resizeSection(DATES, qMax(files->header()->sectionSize(DATES), width));
    // Takes the smaller value of each side: room for 1024 x 400 gives 870 x 400. Where the usual
    // size fits, the dialog is left as it is.
    if (const QSize size = USUAL.boundedTo(screenRoom()); size != USUAL) {
        dialog->setStyleSheet("#stackedWidget { min-width: 0; }"); // Else the skin keeps it wider.
        dialog->resize(size);
    }
}

QString WqFileDialog::getFileDirHistory()
{
    QFile file(historyFile());
    // Also the case before the first choice, when there is no file yet.
    if (!file.open(QIODevice::ReadOnly)) {
        return {};
    }
    const QByteArray bytes = file.readAll();
    return QString::fromUtf8(bytes.constData()); // up to the first zero byte
}

void WqFileDialog::setFileDirHistory(QString folder)
{
    const QString path = historyFile();
    // QSaveFile does not create missing folders.
    QDir().mkpath(QFileInfo(path).path());
    // Writes to a temporary file, so the old history stays until the new one is committed.
    QSaveFile file(path);
    if (file.open(QIODevice::WriteOnly)) {
        file.write(folder.toUtf8());
        commitWhole(file);
    }
}
