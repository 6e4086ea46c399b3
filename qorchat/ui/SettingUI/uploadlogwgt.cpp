/*
 * Packs up the client's log folders through the SDK and sends them to the current server, without
 * blocking the window. A click reads the range of days and the server in the GUI thread and passes
 * both to the background work; its result comes back as a tip. The button is disabled from the
 * click until that result, so one upload runs at a time. Where isVisit() holds, the upload
 * controls are hidden from the start.
 */
#include "ui/SettingUI/uploadlogwgt.h"

#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "common/wqsysteminfo.h"
#include "instance.h"
#include "sdkmanager.h"
#include "sdkresult.h"
#include "tools/background.h"
#include "ui/CustomUI/weblink.h"
#include "ui/CustomUI/wqmsgtip.h"
#include "ui_uploadlogwgt.h"

#include <QDebug>
#include <QStandardPaths>
#include <QTemporaryDir>

namespace {

// The order of the combo box's entries: index 1 sends "ALL", any other index "NEW".
enum Days { Days_Today, Days_All };

const int PAGE_MARGIN = 10;

int upload(const std::string& mode, const std::string& server)
{
    // A log that was begun at midnight lies in the cache folder itself.
    const std::string cache = QStandardPaths::writableLocation(QStandardPaths::CacheLocation).toStdString();
    const std::vector<std::string> folders{cache + "/applog", cache, cache + "/eclog", cache + "/sdk"};
    // The folder is removed with this object, and the archive with it, so it has to live until
    // UploadLogfile returns.
    const QTemporaryDir ours; // No other user can read or exchange the archive there.
    // Without a folder nothing is sent, and the user sees "Upload failed" as for any other result
    // but SDK_OK.
    if (!ours.isValid()) {
        return SDK_PARAMETER_ERROR;
    }
    const auto& system = *WqSystemInfo::Instance();
    qDebug() << "log_paths" << cache.c_str() << "mode" << mode.c_str() << "server" << server.c_str();
    return QORCLOUD::UTILS::UploadLogfile(folders, {}, mode, ours.path().toStdString(), server, "QCD",
                                          system.getDeviceModel().toStdString(), system.getAppVersion().toStdString(),
                                          system.selectHostMacAddr().toStdString());
}

} // namespace

UploadLogWgt::UploadLogWgt(QWidget* parent)
    : MoveWidget(parent)
    , ui(std::make_unique<Ui::UploadLogWgt>())
{
    ui->setupUi(this);
    ui->logoLbl->setPixmap(QIcon(":/Icon/QrcFile/Icon/uploadlog_icon.svg").pixmap(ui->logoLbl->maximumSize()));
    ui->uploadBtn->setBtnStyle(BtnStyle_Solid);
    ui->helpCenterBtn->hide();
    if (isVisit()) { // A stranger's service gets no logs.
        for (QWidget* part :
             std::initializer_list<QWidget*>{ui->logoLbl, ui->label_2, ui->label_3, ui->comboBox, ui->uploadBtn}) {
            part->hide();
        }
    }
}

// Defined here because the header only declares Ui::UploadLogWgt, and unique_ptr needs the
// complete type to delete it.
UploadLogWgt::~UploadLogWgt() = default;

void UploadLogWgt::showHelpCenter()
{
    // The constructor hides this button, so a plain dialog never shows it.
    ui->helpCenterBtn->show();
    layout()->setMargin(PAGE_MARGIN);
}

void UploadLogWgt::on_uploadBtn_clicked()
{
    const std::string mode = ui->comboBox->currentIndex() == Days_All ? "ALL" : "NEW";
    ui->uploadBtn->setEnabled(false);
    // The server is copied at the click; a change of server afterwards doesn't redirect a running
    // upload.
    inBackground(
        this, [mode, server = appContext()->server().toStdString()] { return upload(mode, server); },
        [this](int result) { on_upload_finished(result); });
}

void UploadLogWgt::on_upload_finished(int result)
{
    WqMsgTip::instance()->addMsgTip(result == SDK_OK ? tr("Upload success") : tr("Upload failed"));
    ui->uploadBtn->setEnabled(true);
}

void UploadLogWgt::on_helpCenterBtn_clicked()
{
    WebLink::openHelpPage();
}
