#pragma once

#include <QStringList>

class QFileDialog;
class QWidget;

/// The desktop's file dialogs, which begin where the user was last. Each user has a history of their own.
class WqFileDialog
{
public:
    /// The third argument is the suggested file name.
    static QString getSaveFileName(QWidget* parent, const QString& caption, const QString& dir, const QString& filter);
    // The third argument is not used.
    static QStringList getOpenFileNames(QWidget* parent, const QString& caption, const QString& dir,
                                        const QString& filter);

    /// Gives the dates that room which Qt's dialog forgets, the space around them, and keeps the dialog on the screen.
    static void shape(QFileDialog* dialog);

    /// Ends with "/", or is empty.
    static QString getFileDirHistory();
    static void setFileDirHistory(QString folder);

    // Not used by the client itself.
    static QString getOpenFileName(QWidget* parent, const QString& caption, const QString& dir, const QString& filter);
};
