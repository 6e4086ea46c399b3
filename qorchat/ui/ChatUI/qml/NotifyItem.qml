import QtQuick 2.15
import Qorcloud.Chat 1.0

// What has happened in the conversation: a withdrawal, or a change of the group.
Row {
    spacing: 8

    Words {
        width: Math.min(implicitWidth, list.width * 2 / 3)
        text: Role_MsgContent
        textFormat: Text.StyledText
        maximumLineCount: 8
        horizontalAlignment: Text.AlignHCenter
        size: 12
        color: root.descColor
        linkColor: mymodel.accent
        onLinkActivated: mymodel.qml_linkClicked(link)

        MouseArea {
            anchors.fill: parent
            enabled: root.isHistory
            acceptedButtons: Qt.RightButton
            onClicked: mymodel.qml_bubbleRightClicked(Role_MsgId)
        }
    }
    Words {
        objectName: "reEdit"
        visible: Role_MsgType === MsgKind.Withdrawn && Role_MsgBtnShow && !root.isHistory
        text: qsTranslate("MessageList", "Edit")
        size: 12
        color: mymodel.accent

        ClickArea { onClicked: mymodel.qml_reeditMsg(Role_MsgId) }
    }
}
