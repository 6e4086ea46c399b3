import QtQuick 2.15

MouseArea {
    anchors.fill: parent
    cursorShape: Qt.PointingHandCursor
}
