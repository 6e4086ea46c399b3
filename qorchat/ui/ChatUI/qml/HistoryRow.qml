import QtQuick 2.15

// A row of the pictures or of the files, which takes the clicks for its message.
Rectangle {
    id: row

    readonly property bool isChecked: root.isEdit && mymodel.checkedIds.indexOf(Role_MsgId) >= 0

    objectName: "row_" + Role_MsgId
    width: root.width
    color: area.containsMouse || isChecked ? "#f6f7f9" : "transparent"

    ClickArea {
        id: area

        hoverEnabled: true
        acceptedButtons: Qt.LeftButton | Qt.RightButton
        onClicked: mouse.button === Qt.LeftButton ? mymodel.qml_bubbleLeftClicked(Role_MsgId)
                                                  : mymodel.qml_bubbleRightClicked(Role_MsgId)
    }
    Rectangle {
        anchors { left: parent.left; right: parent.right; bottom: parent.bottom; leftMargin: 20; rightMargin: 20 }
        height: 1
        color: "#eceef2"

        Rectangle {
            objectName: "progress"
            y: -2
            width: parent.width * Role_FileProgress
            height: 3
            visible: Role_FileProgress > 0 && Role_FileProgress < 1
            color: mymodel.accent
        }
    }

    Loader {
        anchors.fill: parent
        z: 1
        source: root.isEdit ? "CheckArea.qml" : ""
    }
}
