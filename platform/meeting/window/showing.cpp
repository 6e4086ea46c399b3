/*
 * Turns the SDK's view of a meeting into lists, yes-or-no answers and texts. The functions keep no
 * state, so a result holds for the moment of the call.
 */
#include "showing.h"

namespace Showing {

std::vector<MeetingSdkUserInfo> everybody(MeetingSdk& sdk)
{
    const auto* actions = ask(sdk.getMeetingService(), &MeetingSdkMeetingService::getMeetingActionController);
    std::vector<MeetingSdkUserInfo> people;
    for (const std::uint32_t id : ask(actions, &MeetingSdkMeetingActionController::getParticipantsList)) {
        // An ID that the SDK has no person for is left out, so there may be fewer people than IDs.
        if (const auto person = actions->getUserByUserID(id)) {
            people.push_back(*person);
        }
    }
    return people;
}

QString name(const MeetingSdkUserInfo& person)
{
    return QString::fromStdString(person.userName).simplified();
}

bool isHeard(const std::optional<MeetingSdkUserInfo>& person)
{
    // The status None is asked for separately: without audio nobody is heard, whether muted or
    // not.
    return person && !person->isAudioMuted() && person->getAudioStatus() != MeetingSdkAudioStatus_None;
}

bool isInside(MeetingSdkMeetingStatus status)
{
    // Reconnecting counts, so a lost connection isn't taken for leaving.
    return status == MeetingSdkMeetingStatus_InMeeting || status == MeetingSdkMeetingStatus_Reconnecting;
}

QString sharingText(const Look::Style& style, const MeetingSdkWindowState& state,
                    const std::vector<MeetingSdkUserInfo>& people)
{
    for (const MeetingSdkUserInfo& person : people) {
        if (person.userID == state.sharingUser) {
            const QString who = person.isMySelf() ? style.say("You are sharing your screen")
                                                  : style.say("%1 is sharing the screen").arg(name(person));
            // Both places are filled in one call; in a chain, a "%2" within somebody's name would
            // be replaced, too.
            return style.say("%1. %2").arg(who, style.say("The picture is not transmitted."));
        }
    }
    return {};
}

QLabel* plainLabel(const char* look)
{
    // Has no parent yet; the caller has to give it one or delete it.
    auto* label = new QLabel;
    label->setTextFormat(Qt::PlainText);
    label->setObjectName(look);
    return label;
}

} // namespace Showing
