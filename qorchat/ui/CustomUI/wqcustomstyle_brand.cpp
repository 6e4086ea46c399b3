// The brand: names and pictures that a tenant can replace.
#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "filemanager/picturefile.h"
#include "tools/limits.h"
#include "tools/pinyin.h"
#include "ui/CustomUI/wqcustomstyle.h"

#include <QGuiApplication>
#include <QImageReader>

namespace {
/// The service names it, and it may be a drawing, an icon or a TIFF as well.
bool isBrandPicture(const QString& path)
{
    if (!pictureBeginning(path).isEmpty()) {
        return isPictureFile(path);
    }
    const QSize size = QImageReader(path).size();
    return !size.isEmpty() && qint64(size.width()) * size.height() <= Limits::PICTURE_PIXELS;
}

/// The signed-in tenant's own picture, or the one that is built in.
QString brandPicture(const char* fileName, const char* builtIn)
{
    WqDatatManager* data = WqDatatManager::Instance();
    const auto context = data ? data->getContext() : nullptr;
    if (context && !context->currentUserID().isEmpty()) {
        const QString own = context->myPath() + "/Skin" + fileName;
        if (isBrandPicture(own)) {
            return own;
        }
    }
    return builtIn;
}
} // namespace

QString WqCustomStyle::getAppDisplayName() const
{
    return appDisplayName.isEmpty() ? QGuiApplication::applicationDisplayName() : appDisplayName;
}

QString WqCustomStyle::getAppThemePic() const
{
    return brandPicture("/OEM_logo.png", ":/Common/QrcFile/Common/qorcloud.svg");
}

QIcon WqCustomStyle::getAppThemeIcon() const
{
    const QSize most(256, 256); // X11 ends a client that hands it an icon of many megabytes.
    QImageReader picture(getAppThemePic());
    if (picture.size().boundedTo(most) != picture.size()) {
        picture.setScaledSize(picture.size().scaled(most, Qt::KeepAspectRatio));
    }
    return QIcon(QPixmap::fromImageReader(&picture));
}

QString WqCustomStyle::getAppWelcomePic() const
{
    return brandPicture("/OEM_welcome.png", ":/Common/QrcFile/Common/bg_welcome_page.svg");
}

QString WqCustomStyle::getAppWelcomeWords() const
{
    return appWelcomeWords.isEmpty() ? QString("Welcome to Use %1!").arg(getAppDisplayName()) : appWelcomeWords;
}

QString WqCustomStyle::getChinese2Pinyin(const QString& text)
{
    return ::getChinese2Pinyin(text);
}
