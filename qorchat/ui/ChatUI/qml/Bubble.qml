import QtQuick 2.15
import Qorcloud.Chat 1.0

// The ground of a message, which takes its clicks. Its file can be dragged out of it.
Rectangle {
    id: frame

    // Whether a click leads anywhere.
    property bool opens: true
    property bool offersFile: false

    radius: root.msgBgRadius
    color: row.ground

    MouseArea {
        anchors.fill: parent
        acceptedButtons: Qt.LeftButton | Qt.RightButton
        cursorShape: frame.opens ? Qt.PointingHandCursor : Qt.ArrowCursor
        property point start
        onPressed: start = Qt.point(mouse.x, mouse.y)
        onPositionChanged: {
            const isDrag = Math.abs(mouse.x - start.x) + Math.abs(mouse.y - start.y) > Qt.styleHints.startDragDistance
            const hasFile = frame.offersFile && Role_MsgState === SendState.Sent && !row.burns
            if (isDrag && hasFile && pressedButtons === Qt.LeftButton) {
                mymodel.qml_fileDragged(Role_MsgId)
            }
        }
        onClicked: mouse.button === Qt.LeftButton ? mymodel.qml_bubbleLeftClicked(Role_MsgId)
                                                  : mymodel.qml_bubbleRightClicked(Role_MsgId)
    }
}
