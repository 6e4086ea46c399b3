import QtQuick 2.15
import Qorcloud.Chat 1.0

// A search that is put together from tokens: a sender and words. It shows only where it has room.
Rectangle {
    id: field

    // Each is a suggestion that was chosen: its type, account and content.
    property var tokens: []
    readonly property var suggestions: editor.text === "" ? [] : JSON.parse(mymodel.queryHistoryJson(editor.text))

    signal searchItemChange(var tokens)

    function search(chosen) {
        tokens = chosen
        editor.clear()
        searchItemChange(tokens)
    }

    function choose(index) {
        if (index >= 0 && index < suggestions.length) {
            search(tokens.concat(suggestions[index]))
        }
    }

    function clearModelData() {
        tokens = []
        editor.clear()
    }

    function captionOf(type) {
        return type === ChatMsgListModel.SearchSender ? qsTranslate("HistoryList", "Sender:")
                                                      : qsTranslate("HistoryList", "Chat Record:")
    }

    visible: height > 0
    radius: 5
    border.color: "#d3d7df"

    Image {
        x: 8
        anchors.verticalCenter: parent.verticalCenter
        source: "qrc:/DStyle/QrcFile/DStyle/search_indicator_36px.svg"
    }
    Row {
        id: chosen

        x: 30
        anchors.verticalCenter: parent.verticalCenter
        spacing: 6
        rightPadding: field.tokens.length > 0 ? 6 : 0

        Repeater {
            model: field.tokens

            Rectangle {
                width: caption.width + 12
                height: 24
                radius: 3
                color: mymodel.accent

                Words {
                    id: caption

                    anchors.centerIn: parent
                    text: field.captionOf(modelData.type) + modelData.content
                    size: 12
                    color: "white"
                }
            }
        }
    }
    TextInput {
        id: editor

        objectName: "tokenEditor"
        anchors { left: chosen.right; right: clear.left; verticalCenter: parent.verticalCenter }
        font: mymodel.getFont(12)
        clip: true
        onAccepted: field.choose(offered.currentIndex)
        Keys.onUpPressed: offered.decrementCurrentIndex()
        Keys.onDownPressed: offered.incrementCurrentIndex()
        Keys.onPressed: {
            if (event.key === Qt.Key_Backspace && text === "" && field.tokens.length > 0) {
                field.search(field.tokens.slice(0, -1))
            }
        }
    }
    Image {
        id: clear

        anchors { right: parent.right; rightMargin: 10; verticalCenter: parent.verticalCenter }
        visible: field.tokens.length > 0
        source: "qrc:/PicQML/QrcFile/PicQML/closeTip.png"

        ClickArea { onClicked: field.search([]) }
    }
    ListView {
        id: offered

        anchors { left: parent.left; right: parent.right; bottom: parent.top }
        height: Math.min(242, count * 30)
        visible: editor.activeFocus
        clip: true
        model: field.suggestions
        delegate: Rectangle {
            width: offered.width
            height: 30
            color: ListView.isCurrentItem ? "#ececec" : "white"

            Words {
                anchors { left: parent.left; right: parent.right; margins: 10; verticalCenter: parent.verticalCenter }
                text: field.captionOf(modelData.type) + modelData.content
                size: 12
            }
            ClickArea { onClicked: field.choose(index) }
        }
    }
}
