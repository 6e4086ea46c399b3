#pragma once

#include <QObject>

/// Small files that hold one text, in the form of Qt's data stream.
class WqFileTool : public QObject
{
    Q_OBJECT

public:
    explicit WqFileTool(QObject* parent = nullptr);
    static WqFileTool* Instance();

    /// Replaces the file whole, and creates its folder when that is missing.
    void writeFileByBin(const QString& path, const QString& text);
    /// Null when the file can't be read.
    QString readFileByBin(const QString& path);
    /// Adds an entry to a file that holds the last ones, separated by commas. The oldest leaves when there are `most`.
    void appendDataByBin(const QString& path, const QString& entry, int most);

    /// Removes a folder with what it holds; links are removed, never followed. False while a hidden file keeps it.
    bool deleteDirectory(const QString& path);

    // Not used by the client itself.
    void writeFileByText(const QString&, const QString&) {}
    QString readFileByText(const QString&) { return ""; }
};
