import QtQuick 2.15
import Qorcloud.Chat 1.0

// One message: the time, then a notice, or the sender's picture and the bubble of its kind.
Item {
    id: row

    readonly property bool isNotice: Role_MsgType === MsgKind.Withdrawn || Role_MsgType === MsgKind.Notice
    readonly property bool isCall: Role_MsgType === MsgKind.VoiceCall || Role_MsgType === MsgKind.VideoCall
    readonly property bool isOwn: Role_Sender === root.currentAccount
    readonly property bool isSent: isOwn && !root.isHistory
    readonly property bool burns: Role_MsgBurnState === BurnState.Burns
    readonly property bool isCovered: burns && !isOwn && Role_MsgBurnTime < 0
    readonly property bool isChecked: root.isEdit && mymodel.checkedIds.indexOf(Role_MsgId) >= 0
    readonly property color ground: burns ? root.burnMsgBgColor : isSent ? root.sendMsgBgColor : root.receiveMsgBgColor
    readonly property color ink: burns ? "white" : root.textColor
    readonly property color faintInk: burns ? "white" : root.descColor

    function bubbleOf(kind) {
        switch (kind) {
        case MsgKind.Voice: return "Voice"
        case MsgKind.Video: return "Video"
        case MsgKind.Picture: return "Pic"
        case MsgKind.Location: return "Position"
        case MsgKind.File: case MsgKind.OtherFile: return "File"
        case MsgKind.Link: return "Link"
        case MsgKind.Whiteboard: case MsgKind.OtherWhiteboard:
        case MsgKind.VoiceCall: case MsgKind.VideoCall: case MsgKind.Encrypted: return "Line"
        case MsgKind.Card: case MsgKind.OtherCard: return "NameCard"
        case MsgKind.Merged: return "Merger"
        default: return "Text"
        }
    }

    objectName: "row_" + Role_MsgId
    width: list.width
    height: body.y + body.height

    Component.onCompleted: {
        const readAtSight = [MsgKind.Text, MsgKind.Mention, MsgKind.Picture, MsgKind.Location, MsgKind.File,
                             MsgKind.OtherFile, MsgKind.Link, MsgKind.Card, MsgKind.OtherCard]
        if (!isOwn && !isCovered && readAtSight.includes(Role_MsgType)) {
            mymodel.qml_readedMsg(Role_MsgId)
        }
    }

    Words {
        id: time

        y: 10
        anchors.horizontalCenter: parent.horizontalCenter
        visible: root.isHistory ? row.isNotice : Role_MsgTimeShow // There, it stands beside the sender's name.
        text: visible ? Role_MsgTimeStr : ""
        size: 12
        color: root.descColor
    }

    Rectangle {
        id: body

        y: time.visible ? 32 : 0
        width: parent.width
        height: row.isNotice ? bubble.height + 16 : Math.max(head.y + head.height, bubble.y + bubble.height) + 8
        color: Role_MsgId === root.soughtId ? root.sendMsgBgColor
             : row.isChecked ? Qt.rgba(mymodel.accent.r, mymodel.accent.g, mymodel.accent.b, 0.04) : "transparent"

        Image {
            id: head

            objectName: "head"
            x: row.isSent ? parent.width - width - 20 : root.isEdit ? 48 : 20
            y: 8
            width: 36
            height: 36
            visible: !row.isNotice
            source: row.isNotice ? "" : mymodel.headUrl(Role_SendeHeadUrl, Role_SenderNickName, 36)

            ClickArea {
                acceptedButtons: Qt.LeftButton | Qt.RightButton
                onClicked: mouse.button === Qt.LeftButton ? mymodel.qml_headLeftClicked(Role_Sender, Role_SenderNickName)
                                                          : mymodel.qml_headRightClicked(Role_Sender, Role_SenderNickName)
            }
        }

        Words {
            id: name

            x: head.x + head.width + 10
            y: 5
            width: parent.width - x - 20
            visible: !row.isNotice && (root.isHistory || (!row.isSent && Role_SessionType === SessionType.Group))
            // The name is isolated: letters that run from right to left would turn the time round, too.
            text: !visible ? "" : !root.isHistory ? Role_SenderNickName
                                                  : "\u2068" + Role_SenderNickName + "\u2069    " + Role_MsgTimeStr
            size: 12
            color: root.descColor
            elide: Text.ElideMiddle
        }

        Loader {
            id: bubble

            objectName: "bubble"
            x: Math.round(row.isNotice ? (parent.width - width) / 2 : row.isSent ? head.x - width - 10 : name.x)
            y: name.visible ? 26 : 8
            source: row.isNotice ? "NotifyItem.qml"
                                 : (row.isCovered ? "Line" : row.bubbleOf(Role_MsgType)) + "MessageComponent.qml"
        }

        Loader {
            anchors { right: bubble.left; rightMargin: 8; verticalCenter: bubble.verticalCenter }
            source: row.isSent && !row.isNotice && Role_MsgState !== SendState.Sent && !row.isCall ? "SendMark.qml" : ""
        }

        Loader {
            anchors { right: bubble.right; top: bubble.top; margins: -7 }
            source: row.burns && Role_MsgBurnTime >= 0 ? "BurnBadge.qml" : ""
        }

        Loader {
            anchors.fill: parent
            source: root.isEdit && !row.isNotice ? "CheckArea.qml" : ""
        }

        Rectangle {
            anchors { left: name.left; right: name.right; bottom: parent.bottom }
            height: 1
            visible: root.isHistory && index > 0
            color: "#eceef2"
        }
    }
}
