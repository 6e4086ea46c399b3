#pragma once

#include <memory>
#include <optional>
#include <QVariant>
#include <QVector>
#include <QWidget>

class QSound;
class QTimer;

namespace Ui {
class WqNotifyWgt;
}

/// The first two are news. Every other kind is a question.
enum WqNotifyType : int {
    NotifyType_Message = 100,
    NotifyType_FriendRequest = 200,
    NotifyType_Call = 301,
    NotifyType_ConfInvite = 302,
    NotifyType_ConfEnding = 303
};

/// A notice. The known types bring their own sound, time-out and buttons, whatever stands here.
struct WqNotifyInfo
{
    WqNotifyType notifyType = static_cast<WqNotifyType>(0);
    QString headPath; ///< The avatar's file.
    QString title;
    QString text;
    bool showButtons = false;
    QString rejectText; ///< Empty: a red phone.
    QString acceptText; ///< Empty: a green phone.
    bool playSound = false;
    QString soundPath;
    int loops = 1;
    bool autoClose = false;
    int timeoutMs = 6000;
    QVariant userData; ///< The caller's. For an invitation the conference id.
};
Q_DECLARE_METATYPE(WqNotifyInfo)

/// The client's notices at the bottom right of the screen: one at a time. They block nothing, and who is typing goes on
/// typing. News, such as a chat message, gives way to whatever comes next, but to further news only a few times a
/// second: then it is the latest. A question, such as an invitation, stays until it ends; further questions wait behind
/// it, and of the news only the latest does. A question that comes again, with the same userData, takes its own place.
/// For the GUI thread.
///
/// Connect handlers just before showBottomTip. They hear of every notice until none is left, and are dropped then: let
/// each act once, and only on the userData that is its own.
class WqNotifyWgt : public QWidget
{
    Q_OBJECT

public:
    /// Lives until the process ends.
    static WqNotifyWgt* instance();

    void showBottomTip(const WqNotifyInfo& info);
    /// Ends the notice without an answer.
    void closeBottomTip();
    /// The same for this question, also while it waits behind another.
    void withdraw(WqNotifyType type, const QVariant& userData);
    // The same as a click on the right or the left button.
    void notifyAccept() { slot_onOkBtn(); }
    void notifyReject() { slot_onCancelBtn(); }

    /// The notice on screen; the defaults when there is none.
    WqNotifyInfo NotifyInfo() const { return m_info; }
    /// Whether nothing is being asked. News doesn't count.
    bool isHidden() const { return m_hidden; }

    // The steps of showing a notice.
    void setNotifyInfo(const WqNotifyInfo& info);
    void setNotifyType(const WqNotifyType& type);
    void modalShow(Qt::WindowModality modality);

    void stopBellRing();

    bool eventFilter(QObject* object, QEvent* event) override;

    // Not used by the client itself.
    /// A question on screen stays one.
    void setIsHidden(bool hidden) { m_hidden = hidden && !isAsking(); }
    void startBellRing();

signals:
    // Each notice ends with one of these; a click tells of itself before.
    void sig_Accept(const WqNotifyInfo& info);
    void sig_Reject(const WqNotifyInfo& info);
    void sig_Cilcked(const WqNotifyInfo& info);
    void sig_Close(const WqNotifyInfo& info);
    void sig_TimeOut(const WqNotifyInfo& info);

protected:
    void closeEvent(QCloseEvent* event) override;

private slots:
    void slot_answerThePhone();
    void slot_onOkBtn();
    void slot_onCancelBtn();
    void slot_onCloseBtn();
    void slot_onTimeOut();

private:
    explicit WqNotifyWgt(QWidget* parent = nullptr);
    ~WqNotifyWgt() override;

    using Ended = void (WqNotifyWgt::*)(const WqNotifyInfo&);

    bool isAsking() const;
    void present(const WqNotifyInfo& info);
    WqNotifyInfo takeDown();
    void finish(Ended signal);
    void showNext();
    void showNews();
    void showHead();
    void showTexts();
    void playBell();

    std::unique_ptr<Ui::WqNotifyWgt> ui;
    QTimer* m_timer;
    QTimer* m_newsPause;       ///< Runs from one piece of news to the next.
    QTimer* m_unseen;          ///< Runs while nobody can have read the notice: it takes no click.
    QSound* m_sound = nullptr; ///< The notice's own.
    WqNotifyInfo m_info;
    bool m_shown = false;
    bool m_hidden = true;
    QVector<WqNotifyInfo> m_questions;
    std::optional<WqNotifyInfo> m_news;
};
