#include "ui/ChatUI/messageactions.h"

#include "common/wqappcontext.h"
#include "common/wqconnectmanager.h"
#include "common/wqdatatmanager.h"
#include "filemanager/picturefile.h"
#include "logic/wqmsgctrl.h"
#include "tools/background.h"
#include "tools/savefile.h"
#include "ui/CommonUI/wqdialogmanager.h"
#include "ui/CustomUI/wqfiledialog.h"
#include "ui/CustomUI/wqmsgtip.h"
#include "ui/PopupUI/personinfoview.h"
#include "ui/SelectPersonUI/selectpersonwgt.h"

#include <QClipboard>
#include <QFileInfo>
#include <QGuiApplication>
#include <QMimeData>

namespace {

constexpr int MOST_RECEIVERS = 9;

} // namespace

ChatMsgData MessageActions::messageOf(const ChatMsgModelData& row)
{
    ChatMsgData message;
    WqMsgCtrl::transferMsgData(row, message);
    return message;
}

bool MessageActions::isText(const ChatMsgModelData& row)
{
    return row.msgType == MsgKind::Text || row.msgType == MsgKind::Mention;
}

int MessageActions::shownKind(const ChatMsgModelData& row)
{
    return row.msgType == MsgKind::Picture && !isPictureName(row.fileName) ? int(MsgKind::File) : row.msgType;
}

bool MessageActions::isWhiteboardCard(const ChatMsgModelData& row)
{
    return row.msgType == MsgKind::Card && row.fileName == "whiteboard_test";
}

bool MessageActions::isTrace(const ChatMsgModelData& row)
{
    return QList<int>{MsgKind::Whiteboard, MsgKind::VoiceCall, MsgKind::VideoCall}.contains(row.msgType);
}

bool MessageActions::hasFile(const ChatMsgModelData& row)
{
    const QList<int> kinds{MsgKind::Video, MsgKind::Picture, MsgKind::File, MsgKind::OtherFile};
    return kinds.contains(row.msgType) && QFileInfo(row.fileLocalPath).isFile();
}

bool MessageActions::canForward(const ChatMsgModelData& row)
{
    const QList<int> never{MsgKind::Voice,     MsgKind::Location,  MsgKind::Whiteboard, MsgKind::VoiceCall,
                           MsgKind::VideoCall, MsgKind::Withdrawn, MsgKind::Notice,     MsgKind::Encrypted};
    // A whiteboard's card opens only in the conversation in which its board is.
    return !never.contains(row.msgType) && !isWhiteboardCard(row) && row.msgBurnState == BurnState::Stays &&
           (row.msgType != MsgKind::Picture || hasFile(row));
}

void MessageActions::open(const ChatMsgModelData& row)
{
    WqMsgCtrl* const messages = WqMsgCtrl::Instance();
    switch (shownKind(row)) {
    case MsgKind::Picture:
        if (!row.fileLocalPath.endsWith(".gif") || !hasFile(row)) { // An animation plays in its bubble.
            messages->showImageViewer(row.sessionId, row.msgId, row.fileLocalPath);
        }
        break;
    case MsgKind::Video:
    case MsgKind::File:
    case MsgKind::OtherFile:
        messages->openFileMessage(messageOf(row));
        break;
    case MsgKind::Card:
        if (isWhiteboardCard(row)) {
            emit WqConnectManager::Instance()->sig_openOneWhiteboard(row.fileName, row.sessionId, row.cardDesc,
                                                                     row.msgId);
        } else {
            showPerson(row.cardDesc);
        }
        break;
    case MsgKind::Merged:
        messages->showMergeMsgWgt(messageOf(row));
        break;
    default:
        break;
    }
}

void MessageActions::showPerson(const QString& account)
{
    WqUserPointer person = appContext()->getPersonByID(account);
    if (!person) {
        person = WqUserPointer::create();
        person->setId(account);
    }
    emit WqConnectManager::Instance()->sig_showPersonInfoView(PersonInfoView::Other, person);
}

void MessageActions::copy(const ChatMsgModelData& row, const QString& selection)
{
    auto* data = new QMimeData;
    if (hasFile(row)) {
        const QUrl url = QUrl::fromLocalFile(QFileInfo(row.fileLocalPath).absoluteFilePath());
        data->setText(url.toLocalFile());
        data->setData("x-special/gnome-copied-files", "copy\n" + url.toEncoded());
        data->setUrls({url});
    } else {
        data->setText(selection.isEmpty() ? row.msgContent : selection);
    }
    QGuiApplication::clipboard()->setMimeData(data);
}

void MessageActions::saveAs(QWidget* parent, const QString& path)
{
    const QFileInfo file(path);
    const QString filter = file.suffix().isEmpty() ? ";;" : "file (*." + file.suffix().toLower() + ")";
    const QString target = WqFileDialog::getSaveFileName(parent, tr("Save as"), file.fileName(), filter);
    if (target.isEmpty()) {
        return;
    }
    inBackground(
        WqMsgTip::instance(), [=] { return copyWhole(path, target); },
        [](bool isSaved) {
            if (!isSaved) {
                WqMsgTip::instance()->addMsgTip(tr("The file could not be saved."));
            }
        });
}

void MessageActions::forward(const QList<ChatMsgData>& messages, Forwarding how, const std::function<void()>& done)
{
    auto* picker = new SelectPersonWgt;
    picker->setPersonData({}, true);
    picker->setIsSearchGroup(true);
    picker->setCheckLimit(MOST_RECEIVERS);
    QObject::connect(picker, &SelectPersonWgt::sig_Accept, picker, [=](const QStringList& ids) {
        const auto send = how == Merged ? &WqMsgCtrl::forwardMsgsMerge : &WqMsgCtrl::forwardMsgsOneByOne;
        bool isSentToAll = true;
        for (const QString& id : ids) {
            const int type = appContext()->haveGroup(id) ? SessionType::Group : SessionType::Person;
            isSentToAll &= (WqMsgCtrl::Instance()->*send)(type, id, messages);
        }
        if (isSentToAll && done) {
            done();
        }
    });
    WqDialogManager::Instance()->createDialog(picker, tr("Check the contacts to be shared"), true);
}
