#pragma once

/// What an answer is for. It goes with the request. Windows that wait for an answer of their own take a tag from
/// OwnRequest.
namespace RequestTag {
enum : unsigned int {
    NONE = 0,
    // "confsearch"
    HISTORY_LIST = 1,
    NEXT_PAGE = 3,
    // "confinfo"
    HISTORY_INFO = 2,
    EDIT = 4,
    EDIT_OCCURRENCE = 5,
    EDIT_SERIES = 6,
    // "shortconfinfo"
    DELETE_CONFERENCE = 7,
    DELETE_OCCURRENCE = 8,
    DELETE_SERIES = 9,
    CONFLICT = 10,
    // "confRoomavailable"
    ROOMS_FOR_CREATE = 12,
    ROOMS_FOR_GROUP = 13,
    ROOMS_FOR_TEMPLATE = 14,
    ROOMS_FOR_PLACE = 15,
    // "confsharedlink" and "confRoomsharedlink"
    LINK_FOR_PANEL = 17,
    COPY_ROOM_TEXT = 18,
    COPY_ROOM_LINK = 19,
    COPY_LINK = 23,
    SEND_MAIL = 24,
    // "update_getprivacyurl"
    PRIVACY_FOR_HISTORY = 21,
    PRIVACY_FOR_PANEL = 22,

    LAST_SHARED = 1000,
};

/// Under this name it stands in a request to the messaging library, which gives it back with the answer.
constexpr char KEY[] = "tag";
} // namespace RequestTag
