import QtQuick 2.15

// Lies over a row while messages are being checked.
MouseArea {
    acceptedButtons: Qt.LeftButton | Qt.RightButton
    cursorShape: Qt.PointingHandCursor
    onClicked: mymodel.qml_msgChecked(Role_MsgId, !row.isChecked)

    Image {
        x: 16
        y: 15
        width: 22
        height: 22
        sourceSize: Qt.size(44, 44)
        source: "image://circles/" + (row.isChecked ? mymodel.accent.toString().slice(1) : "empty")

        Image {
            anchors.centerIn: parent
            source: root.pictures + "checked.png"
        }
    }
}
