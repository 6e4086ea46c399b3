import QtQuick 2.15

// Something is under way.
Image {
    id: spinner

    source: root.pictures + "sending.png"

    Timer {
        running: spinner.visible && root.isShown
        interval: 100
        repeat: true
        onTriggered: spinner.rotation = (spinner.rotation + 30) % 360
    }
}
