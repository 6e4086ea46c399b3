import QtQuick 2.15

// Lies over a row while messages are being checked.
MouseArea {
    acceptedButtons: Qt.LeftButton | Qt.RightButton
    cursorShape: Qt.PointingHandCursor
    onClicked: mymodel.qml_msgChecked(Role_MsgId, !row.isChecked)

    Rectangle {
        x: 18
        y: 17
        width: 18
        height: 18
        radius: 9
        color: row.isChecked ? mymodel.accent : "white"
        border.color: row.isChecked ? mymodel.accent : "#a9b0bd"

        Image {
            anchors.centerIn: parent
            source: root.pictures + "checked.png"
        }
    }
}
