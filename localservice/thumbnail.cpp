#include "thumbnail.h"

#include "filemanager/picturefile.h"

std::string thumbnailOf(const std::string& picture)
{
    constexpr int EDGE = 600; // Even badly compressed it is smaller than what clients take unasked.
    PictureReader reader(QByteArray::fromRawData(picture.data(), static_cast<int>(picture.size())));
    if (!reader.isHarmless()) {
        return {};
    }
    reader.shrinkTo({EDGE, EDGE});
    const QImage small = reader.read();
    QBuffer file;
    small.save(&file, small.hasAlphaChannel() ? "PNG" : "JPEG");
    return file.data().toStdString();
}
