import QtQuick 2.15

Bubble {
    id: picture

    readonly property int edge: 180
    readonly property string animation: mymodel.animationUrl(Role_FileLocalPath)
    readonly property string still: animation !== "" ? "" : mymodel.pictureUrl(Role_ThumPicLocalPath, 8, false)
    // For a file that is no picture, one clear pixel comes.
    readonly property bool hasFailed: image.status === Image.Ready && image.implicitWidth * image.implicitHeight <= 1
    readonly property Item shown: movie.item || (image.status === Image.Ready && !hasFailed ? image : null)

    width: shown ? Math.max(36, shown.width) : 120
    height: shown ? Math.max(36, shown.height) : 90
    radius: 8
    color: shown ? "transparent" : row.ground
    offersFile: true
    // Once: what the service has may be no picture, either.
    property bool isFetchedAgain: false
    onHasFailedChanged: if (hasFailed && !isFetchedAgain) {
        isFetchedAgain = true
        mymodel.qml_pictureMissing(Role_MsgId)
    }
    Component.onCompleted: if (still === "" && animation === "") mymodel.qml_pictureMissing(Role_MsgId)

    Image {
        objectName: "placeholder"
        anchors.centerIn: parent
        visible: !picture.shown
        source: root.pictures + (picture.hasFailed ? "loadPicFailed.png" : "icon_pic.png")
    }
    Image {
        id: image

        objectName: "picture"
        anchors.centerIn: parent
        source: picture.still
        sourceSize: Qt.size(picture.edge, picture.edge)
    }
    Loader {
        id: movie

        anchors.centerIn: parent
        active: picture.animation !== ""
        sourceComponent: AnimatedImage {
            readonly property real shrink: Math.min(1, picture.edge / Math.max(1, implicitWidth, implicitHeight))

            width: implicitWidth * shrink
            height: implicitHeight * shrink
            source: picture.animation
            cache: false
            paused: !root.isShown
        }
    }
    Rectangle {
        anchors.fill: parent
        radius: parent.radius
        color: "transparent"
        border.color: "#14000000"
    }
}
