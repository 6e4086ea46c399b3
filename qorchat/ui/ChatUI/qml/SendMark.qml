import QtQuick 2.15
import Qorcloud.Chat 1.0

// Beside an own message that is under way, or has failed and can be sent again.
Item {
    width: 18
    height: 18

    Spinner {
        anchors.centerIn: parent
        visible: Role_MsgState === SendState.Sending
    }
    Image {
        objectName: "reSend"
        visible: Role_MsgState === SendState.Failed
        source: root.pictures + "reSend.png"

        ClickArea { onClicked: mymodel.qml_resendMsg(Role_MsgId) }
    }
}
