#include "meetingnotices.h"

#include "showing.h"

#include <QPushButton>
#include <QVBoxLayout>

using namespace Showing;

namespace {

constexpr int G = Look::GRID;

QFrame* surface(const QList<QWidget*>& contents)
{
    auto* frame = new QFrame;
    frame->setObjectName("surface");
    auto* layout = new QHBoxLayout(frame);
    layout->setContentsMargins(2 * G, G, G, G);
    layout->setSpacing(G);
    for (QWidget* widget : contents) {
        layout->addWidget(widget, widget == contents.first() ? 1 : 0);
    }
    return frame;
}

class LetInButton : public QPushButton
{
public:
    using QPushButton::QPushButton;

protected:
    /// The second click of a double one would let in the next person, unseen.
    void mouseDoubleClickEvent(QMouseEvent*) override {}
};

} // namespace

MeetingNotices::MeetingNotices(MeetingSdk& sdk, const Look::Style& style, QWidget* parent)
    : QWidget(parent)
    , m_style(style)
    , m_noticeText(plainLabel())
    , m_waitingText(plainLabel())
{
    setObjectName("meetingNotices");
    auto* letIn = new LetInButton(m_style.say("Let in"));
    letIn->setObjectName("primary");
    letIn->setFocusPolicy(Qt::TabFocus); // After a click, the next blank would let in another one.
    connect(letIn, &QPushButton::clicked, this, [this, &sdk] { sdk.getWindowService()->admit(m_firstWaiting); });

    auto* layout = new QVBoxLayout(this);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->setSpacing(G);
    layout->addWidget(surface({m_noticeText}));
    layout->addWidget(surface({m_waitingText, letIn}));
}

bool MeetingNotices::refresh(const MeetingSdkWindowState& state, const std::vector<MeetingSdkUserInfo>& people,
                             const QString& trouble)
{
    QString notice = trouble.isEmpty() ? sharingText(m_style, state, people) : trouble;
    if (state.status == MeetingSdkMeetingStatus_Reconnecting) {
        notice = m_style.say("The connection broke. Reconnecting…");
    }
    m_noticeText->parentWidget()->setVisible(!notice.isEmpty());
    m_noticeText->setText(notice);

    const auto& waiting = state.waitingRoom;
    m_waitingText->parentWidget()->setVisible(!waiting.empty());
    m_firstWaiting = waiting.empty() ? 0 : waiting.front().userID;
    if (!waiting.empty()) { // The button lets in the first, so the host must know who that is.
        const QString first = name(waiting.front());
        m_waitingText->setText(waiting.size() == 1 ? m_style.say("%1 is waiting to be let in").arg(first)
                                                   : m_style.say("%1 is waiting to be let in, and %2 more")
                                                         .arg(first, QString::number(waiting.size() - 1)));
    }
    for (const QLabel* text : {m_noticeText, m_waitingText}) {
        text->parentWidget()->updateGeometry(); // Whoever asks for the size at once gets that of the new text.
    }
    return !notice.isEmpty() || !waiting.empty();
}
