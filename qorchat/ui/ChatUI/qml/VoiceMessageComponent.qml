import QtQuick 2.15
import Qorcloud.Chat 1.0

// This client has no player: the bubble tells what came.
Bubble {
    width: Math.min(Math.max(words.width + 48, 1.8 * Role_MsgPlayDuration + 70), root.widestBubble)
    height: 36
    opens: false

    Image {
        x: 12
        y: 10
        source: root.pictures + "voice.png"
    }
    Words {
        id: words

        x: 36
        anchors.verticalCenter: parent.verticalCenter
        text: qsTranslate("MessageList", "Voice message") + (Role_MsgPlayDuration > 0 ? "  " + Role_MsgPlayDuration + "\"" : "")
        color: row.faintInk
    }

    Rectangle {
        objectName: "unheard"
        anchors { left: parent.right; leftMargin: 6; verticalCenter: parent.verticalCenter }
        width: 6
        height: 6
        radius: 3
        visible: !row.isOwn && !root.isHistory && Role_MsgReadState !== ReadState.Read
        color: "#E50505"
    }
}
