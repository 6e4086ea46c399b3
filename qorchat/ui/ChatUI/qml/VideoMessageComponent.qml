import QtQuick 2.15

// The video opens in the desktop's player.
FileMessageComponent {
    title: Role_FileName !== "" ? Role_FileName : qsTranslate("MessageList", "Video")
    icon: root.pictures + "chatting_item_file_video.png"
}
