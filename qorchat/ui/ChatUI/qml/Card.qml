import QtQuick 2.15

// A bubble with a title, perhaps a description and a picture, and perhaps a tip under a line.
Bubble {
    id: card

    property string title
    // Styled text.
    property string description
    property int descriptionLines: 2
    property string tip
    property string icon
    // Whether the icon is a picture of 40 pixels. Otherwise it stands on a white tile of that size.
    property bool fillsTile: false

    width: 240
    height: upper.height + 24 + (tip !== "" ? 30 : 0)

    Item {
        id: upper

        x: 12
        y: 12
        width: parent.width - 24
        height: Math.max(tile.visible ? 40 : 0, texts.height)

        Rectangle {
            id: tile

            width: 40
            height: 40
            radius: 8
            visible: card.icon !== ""
            color: card.fillsTile ? "transparent" : "white"

            Image {
                anchors.centerIn: parent
                width: card.fillsTile ? 40 : 24
                height: width
                sourceSize: card.fillsTile ? Qt.size(40, 40) : undefined
                source: card.icon
            }
        }
        Column {
            id: texts

            x: tile.visible ? 50 : 0
            y: Math.round((parent.height - height) / 2)
            width: parent.width - x
            spacing: 2

            Words {
                width: parent.width
                text: card.title
                maximumLineCount: card.offersFile ? 1 : 2
                elide: card.offersFile ? Text.ElideMiddle : Text.ElideRight // The end of a name tells the file's kind.
                color: row.ink
            }
            Words {
                width: parent.width
                visible: text !== ""
                text: card.description
                textFormat: Text.StyledText
                maximumLineCount: card.descriptionLines
                size: 12
                color: row.faintInk
            }
        }
    }
    Rectangle {
        x: 12
        y: upper.height + 24
        width: upper.width
        height: 1
        visible: card.tip !== ""
        color: "#14000000"

        Words {
            y: 6
            width: parent.width
            text: card.tip
            size: 12
            color: row.faintInk
        }
    }
}
