import QtQuick 2.15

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
}
