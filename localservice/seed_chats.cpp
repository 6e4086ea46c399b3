#include "chat.h"
#include "files.h"
#include "pictures.h"

using nlohmann::json;

namespace {

constexpr std::int64_t BEGINNING = 1709629200000; // a Tuesday morning in March 2024
constexpr std::int64_t MINUTE = 60 * 1000;
constexpr char ANNA[] = "u-anna";
constexpr char SOFIA[] = "u-sofia";

enum Kind { Text = 1, Picture = 4, File = 6, Mention = 11 };

/// Ids and times are the same at every start, so that a client knows the messages again.
void say(State& state, Chat::Room& room, const char* sender, Kind kind, const std::string& text,
         const json& userData = nullptr)
{
    Chat::Message message;
    message.id = room.id + "-" + std::to_string(room.messages.size() + 1);
    message.senderId = sender;
    message.type = kind;
    message.text = text;
    message.userData = userData.is_null() ? "" : userData.dump();
    state.part<Chat>().post(state, room, std::move(message));
    room.members.at(sender).confirmed = room.messages.back().number;
    room.messages.back().time = BEGINNING + room.messages.back().number * MINUTE;
}

/// Stores one of Sofia's files, and describes it as a message does.
json upload(State& state, const Chat::Room& room, const std::string& id, const std::string& name,
            const std::string& content)
{
    state.part<Files>().files[id] = {name, room.tenantId, SOFIA, {room.id}, content.size(), 1, {{1, content}}, true};
    return {{"FileUuid", id},
            {"FileName", name},
            {"FileSize", std::to_string(content.size())},
            {"FileDownloadUrl", state.address + "/api/quivvel/storemgr/1.0/file/upload/" + id},
            {"FilePreviewUrl", ""},
            {"FileEncryptKey", ""}};
}

} // namespace

void seedChats(State& state, const std::string& tenantId, const std::string& groupId)
{
    Chat::Room& talk = *state.part<Chat>().room(state, directRoomId(ANNA, SOFIA), SOFIA, tenantId);
    say(state, talk, SOFIA, Text, "Hi Anna, do you have a minute for the new portraits?");
    say(state, talk, ANNA, Text, "Sure, send them over.");
    say(state, talk, SOFIA, Picture, "[Picture]",
        {{"PictureInfo", upload(state, talk, "f-portrait", "portrait.png", portrait("Harbour"))}});
    const std::string agenda = "Review at ten\n\n1. Colours\n2. Portraits\n3. Next steps\n";
    say(state, talk, SOFIA, File, "[File]", {{"FileInfo", upload(state, talk, "f-agenda", "agenda.txt", agenda)}});

    say(state, *state.part<Chat>().group(groupId), "u-ben", Mention,
        "@" + state.people.at(ANNA).name + " could you book the table?", {{"mentions", {ANNA}}});
}
