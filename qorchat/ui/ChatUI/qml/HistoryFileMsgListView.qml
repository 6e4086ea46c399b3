import QtQuick 2.15

HistoryList {
    id: root

    newestOnTop: true
    emptyText: qsTranslate("HistoryList", "No files")
    delegate: HistoryRow {
        height: 68

        Rectangle {
            x: 20
            y: 12
            width: 44
            height: 44
            radius: 8
            color: root.receiveMsgBgColor

            Image {
                anchors.centerIn: parent
                source: mymodel.fileIconUrl(Role_FileName)
            }
        }
        Words {
            objectName: "fileName"
            anchors { left: parent.left; leftMargin: 76; right: date.left; rightMargin: 16 }
            y: 13
            text: Role_FileName
            elide: Text.ElideMiddle
        }
        Words {
            id: date

            anchors { right: parent.right; rightMargin: 20 }
            y: 15
            text: Role_MsgTimeStr
            size: 12
            color: root.descColor
        }
        Words {
            x: 76
            y: 37
            text: Role_FileSize
            size: 12
            color: root.descColor
        }
        Words {
            anchors.right: date.right
            y: 37
            width: Math.min(implicitWidth, parent.width / 2)
            text: Role_SenderNickName
            size: 12
            color: root.descColor
        }
    }
}
