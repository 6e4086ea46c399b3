import QtQuick 2.15

// Beside an own message that is under way, or has failed and can be sent again.
Item {
    width: 18
    height: 18

    Spinner {
        anchors.centerIn: parent
        visible: Role_MsgState === 0
    }
    Image {
        objectName: "reSend"
        visible: Role_MsgState === 2
        source: root.pictures + "reSend.png"

        ClickArea { onClicked: mymodel.qml_resendMsg(Role_MsgId) }
    }
}
