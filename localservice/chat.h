#pragma once

#include "state.h"

/// Chat rooms with all that was said in them: one for each two people who talk, and the groups.
class Chat
{
public:
    struct Message
    {
        std::string id;
        std::string text;
        std::string senderId;
        std::string senderName;
        std::string senderPicture;
        std::string userData;
        std::string notice; ///< kind of a system notice; empty for what people write
        std::int64_t type = 1;
        std::int64_t time = 0;
        std::int64_t number = 0; ///< counts from 1 in each room
        std::int64_t withdrawnAt = 0;
    };

    /// What a room is to one of its members.
    struct Member
    {
        std::int64_t joinedAfter = 0; ///< number of the last message that the member may not see
        std::int64_t confirmed = 0;   ///< number of the last one read
        nlohmann::json profile = {{"top", false}, {"mute", false}, {"hide", false}, {"done", false}};
    };

    struct Room
    {
        std::string id;
        std::string tenantId;
        char kind = 'p'; ///< 'd' for two people, 'p' for a group, 'c' for one that is open to all
        std::string name;
        std::string announcement;
        std::string invitation = "owner"; ///< who may invite: "owner" or "all"
        bool isEncrypted = false;
        std::string creatorId;
        std::string ownerId;
        std::int64_t createdAt = 0;
        std::int64_t membersChangedAt = 0;
        std::vector<std::string> order; ///< the members as they joined
        std::map<std::string, Member> members;
        std::vector<Message> messages;
    };

    /// The room when the user is in it, else nothing. The room of two colleagues comes into being when it is asked for;
    /// its id is that of the two, the smaller one first.
    Room* room(State& state, const std::string& roomId, const std::string& userId, const std::string& tenantId);
    Room* group(const std::string& roomId);

    /// A group with its members; the first one owns it.
    Room& createGroup(State& state, const std::string& id, const std::string& tenantId, const std::string& name,
                      const std::vector<std::string>& members);

    /// Stores the message with the next number and the time, and sends it to every connection of the room's members but
    /// the one that it came from.
    const Message& post(State& state, Room& room, Message message, std::uint64_t fromPeer = 0);

    std::map<std::string, Room> rooms; ///< groups by their ids, the others by tenant and id
};

std::string directRoomId(const std::string& one, const std::string& other);
nlohmann::json messageForm(const Chat::Room& room, const Chat::Message& message);

/// What Anna and Sofia have sent each other, and a mention of Anna in a group that is there already.
void seedChats(State& state, const std::string& tenantId, const std::string& groupId);

// The groups' own source
void addGroupRoutes(Router& router, State& state);
void leaveAllGroups(State& state, const std::string& tenantId, const std::string& userId);
