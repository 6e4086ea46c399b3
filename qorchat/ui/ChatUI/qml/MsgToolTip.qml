import QtQuick 2.15

// A tip over the list that leads to a message.
Rectangle {
    id: tip

    property alias text: words.text

    signal clicked()
    signal closed()

    width: words.width + 46
    height: 28
    radius: 14
    border.color: "#d3d7df"

    ClickArea { onClicked: tip.clicked() }
    Words {
        id: words

        x: 12
        anchors.verticalCenter: parent.verticalCenter
        width: Math.min(implicitWidth, 320)
        size: 12
        color: mymodel.accent
    }
    Image {
        anchors { right: parent.right; rightMargin: 10; verticalCenter: parent.verticalCenter }
        source: "qrc:/PicQML/QrcFile/PicQML/closeTip.png"

        ClickArea {
            anchors.margins: -6
            onClicked: tip.closed()
        }
    }
}
