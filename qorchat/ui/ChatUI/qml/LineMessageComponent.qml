import QtQuick 2.15
import Qorcloud.Chat 1.0

// An icon and a few words: a call, a whiteboard, and a message that can't be read, or not before it is opened.
Bubble {
    readonly property var icons: ({
        [MsgKind.VoiceCall]: "callIcon",
        [MsgKind.VideoCall]: "videoIcon",
        [MsgKind.Encrypted]: "secretMsg",
        [MsgKind.Whiteboard]: "whiteboard",
        [MsgKind.OtherWhiteboard]: "whiteboard"
    })

    width: words.x + words.width + 12
    height: Math.max(36, words.height + 16)
    opens: row.isCovered

    Image {
        x: 12
        y: 10
        source: root.pictures + (row.isCovered ? "burn" : icons[Role_MsgType] || "burn") + ".png"
    }
    Words {
        id: words

        x: 36
        y: Math.round((parent.height - height) / 2)
        width: Math.min(implicitWidth, root.widestBubble - 48)
        text: Role_MsgType === MsgKind.Encrypted
              ? qsTranslate("MessageList", "This message is encrypted. This client can't read it.")
              : Role_MsgContent
        textFormat: Text.StyledText
        maximumLineCount: 4
        color: row.isCovered ? row.ink : row.faintInk
    }
}
