import QtQuick 2.15

// Lies over a row while messages are being checked.
MouseArea {
    acceptedButtons: Qt.LeftButton | Qt.RightButton
    cursorShape: Qt.PointingHandCursor
    onClicked: mymodel.qml_msgChecked(Role_MsgId, !row.isChecked)

    Rectangle {
        id: circle

        x: 18
        y: 17
        width: 18
        height: 18
        radius: 9
        rotation: 90 // Turned, it is drawn in one piece, and stays round at any scale of the screen.
        color: row.isChecked ? mymodel.accent : "white"
        border.color: row.isChecked ? mymodel.accent : "#a9b0bd"
    }
    Image {
        anchors.centerIn: circle
        source: root.pictures + "checked.png"
    }
}
