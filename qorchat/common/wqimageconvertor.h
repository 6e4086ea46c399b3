#pragma once

#include <QImage>
#include <QObject>
#include <QPixmap>
#include <QVector>

/// Small operations on pictures.
class WqImageConvertor : public QObject
{
    Q_OBJECT

public:
    explicit WqImageConvertor(QObject* parent = nullptr);

    /// The picture cut to a circle of this radius in logical pixels. For the GUI thread.
    static QPixmap PixmapToRound(const QPixmap& picture, int radius);
    /// Writes a picture with the name's first character. Always true.
    static bool nameToPng(const QString& name, const QString& path);

    // Not used by the client itself.
    /// Whether the file begins with "<svg".
    static bool isSVG(const QString& path);
    /// Joins up to nine pictures into one, in rows on white, and saves it as PNG.
    void fromImage(const QStringList& files, const QString& path) const;
    void mergerImage(const QVector<QImage>& pictures, const QString& path) const;
};
