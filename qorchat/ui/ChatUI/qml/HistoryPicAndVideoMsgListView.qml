import QtQuick 2.15
import Qorcloud.Chat 1.0

HistoryList {
    id: root

    newestOnTop: true
    emptyText: qsTranslate("HistoryList", "No pictures or videos")
    delegate: HistoryRow {
        readonly property bool isVideo: Role_MsgType === MsgKind.Video
        readonly property bool isPicture: Role_MsgType === MsgKind.Picture
        readonly property string still: !isPicture ? "" : mymodel.pictureUrl(Role_ThumPicLocalPath, 8, true)
        // For a file that is no picture, one clear pixel comes.
        readonly property bool hasFailed: picture.status === Image.Ready && picture.implicitWidth <= 1

        height: 104
        Component.onCompleted: if (isPicture && still === "") mymodel.qml_pictureMissing(Role_MsgId)

        Rectangle {
            x: 20
            y: 10
            width: 84
            height: 84
            radius: 8
            color: root.receiveMsgBgColor

            Image {
                anchors.centerIn: parent
                visible: picture.status !== Image.Ready || hasFailed
                source: !isVideo && !isPicture ? mymodel.fileIconUrl(Role_FileName)
                        : root.pictures + (isVideo ? "play.png" : hasFailed ? "loadPicFailed.png" : "icon_pic.png")
            }
            Image {
                id: picture

                objectName: "picture"
                source: still
                sourceSize: Qt.size(84, 84)
            }
        }
        Column {
            anchors { left: parent.left; right: parent.right; leftMargin: 120; rightMargin: 20; verticalCenter: parent.verticalCenter }
            spacing: 6

            Repeater {
                model: [qsTranslate("HistoryList", "Sender:") + Role_SenderNickName,
                        qsTranslate("HistoryList", "Size:") + Role_FileSize,
                        qsTranslate("HistoryList", "Date:") + Role_MsgTimeStr]

                Words {
                    width: parent.width
                    text: modelData
                    size: index === 0 ? 14 : 12
                    color: index === 0 ? root.textColor : root.descColor
                }
            }
        }
    }
}
