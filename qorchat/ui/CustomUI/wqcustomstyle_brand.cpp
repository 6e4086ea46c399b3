// The brand: names and pictures that a tenant can replace.
#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "tools/pinyin.h"
#include "ui/CustomUI/wqcustomstyle.h"

#include <QGuiApplication>
#include <QImageReader>

namespace {
/// The signed-in tenant's own picture, or the one that is built in.
QString brandPicture(const char* fileName, const char* builtIn)
{
    WqDatatManager* data = WqDatatManager::Instance();
    const auto context = data ? data->getContext() : nullptr;
    if (context && !context->currentUserID().isEmpty()) {
        const QString own = context->myPath() + "/Skin" + fileName;
        if (QImageReader(own).canRead()) {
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
    return QIcon(QPixmap(getAppThemePic()));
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
