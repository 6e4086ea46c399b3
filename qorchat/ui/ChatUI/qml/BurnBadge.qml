import QtQuick 2.15

// The seconds that an opened message has left.
Rectangle {
    id: badge

    property int seconds: Role_MsgBurnTime

    width: 20
    height: 20
    radius: 10
    color: "#E50505"
    border.color: "white"

    Words {
        anchors.centerIn: parent
        text: Math.max(0, badge.seconds)
        size: 10
        color: "white"
    }
    Timer {
        running: root.isShown
        interval: 500
        repeat: true
        triggeredOnStart: true
        onTriggered: badge.seconds = mymodel.burnSecondsLeft(Role_MsgId)
    }
}
