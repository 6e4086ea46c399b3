import QtQuick 2.15

Card {
    title: Role_FileName
    description: Role_FileSize
    icon: mymodel.fileIconUrl(Role_FileName)
    offersFile: true

    Rectangle {
        objectName: "progress"
        x: 12
        y: parent.height - 8
        width: parent.width - 24
        height: 3
        radius: 1.5
        visible: Role_FileProgress > 0 && Role_FileProgress < 1
        color: "#1a000000"

        Rectangle {
            width: parent.width * Role_FileProgress
            height: 3
            radius: 1.5
            color: mymodel.accent
        }
    }
}
