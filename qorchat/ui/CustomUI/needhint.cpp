/*
 * Sums up the states of a page's needs in one line of text. follow() runs on each change of a need
 * and when the page's list is set: a missing need is told at once, one still asked for only after
 * half a second, and otherwise the line hides.
 */
#include "ui/CustomUI/needhint.h"

#include "common/appsignals.h"

#include <algorithm>

using Qor::NeedState;

NeedHint::NeedHint(QWidget* parent)
    : QLabel(parent)
{
    setObjectName("needHint");
    setAlignment(Qt::AlignCenter);
    setWordWrap(true);
    hide();
    m_pause.setSingleShot(true);
    m_pause.setInterval(500);
    connect(&m_pause, &QTimer::timeout, this, [this] { tell(tr("Loading...")); });
    connect(AppSignals::Instance(), &AppSignals::sig_needChanged, this, &NeedHint::follow);
}

void NeedHint::setNeeds(const QList<Need>& needs)
{
    if (std::exchange(m_needs, needs) != needs) {
        // The text was about the former needs; hidden, the line can go through the pause again.
        hide();
    }
    follow();
}

void NeedHint::follow()
{
    const auto isAny = [this](NeedState state) {
        return std::any_of(m_needs.begin(), m_needs.end(),
                           [state](Need need) { return SessionNeeds::state(need) == state; });
    };
    if (isAny(NeedState::Missing)) {
        tell(tr("Couldn't load everything. Trying again..."));
    } else if (!isAny(NeedState::Asked)) {
        m_pause.stop();
        hide();
    } else if (isHidden() && !m_pause.isActive()) {
        // Calls during the pause don't prolong it, and a text in sight stays until nothing is
        // asked or missing.
        m_pause.start();
    }
}

void NeedHint::tell(const QString& text)
{
    m_pause.stop();
    setText(text);
    show();
}
