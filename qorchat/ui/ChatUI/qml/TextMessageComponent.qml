import QtQuick 2.15

Bubble {
    readonly property int margin: root.isHistory ? 0 : 12

    // Of a text that is too long to be shown whole, everything is the whole.
    function selection() {
        return words.selectionEnd - words.selectionStart === words.length
                ? model.display : mymodel.textIn(words.textDocument, words.selectionStart, words.selectionEnd)
    }

    width: Math.ceil(words.contentWidth) + 2 * margin
    height: root.isHistory ? words.height : Math.max(36, words.height + 16)
    color: root.isHistory && !row.burns ? "transparent" : row.ground
    opens: false

    TextEdit {
        id: words

        objectName: "words"
        x: parent.margin
        y: Math.round((parent.height - height) / 2)
        width: Math.min(Math.ceil(implicitWidth) + 1, root.widestBubble - 2 * parent.margin)
        text: Role_MsgContent
        textFormat: TextEdit.RichText
        horizontalAlignment: TextEdit.AlignLeft
        renderType: Text.NativeRendering
        wrapMode: TextEdit.Wrap
        font: mymodel.getFont(14)
        color: row.ink
        selectionColor: mymodel.accent
        readOnly: true
        transform: WholeLetters {}
        selectByMouse: !row.burns
        onLinkActivated: mymodel.qml_linkClicked(link)
        Keys.onPressed: {
            event.accepted = event.matches(StandardKey.Copy)
            if (event.accepted && !row.burns && selectedText !== "") {
                mymodel.copyText(selection())
            }
        }
    }

    // What is selected can be dragged out; any other press selects.
    MouseArea {
        property point start

        anchors.fill: words
        onPressed: {
            const at = words.positionAt(mouse.x, mouse.y)
            mouse.accepted = at > words.selectionStart && at < words.selectionEnd && !row.burns
            start = Qt.point(mouse.x, mouse.y)
        }
        onPositionChanged: {
            if (Math.abs(mouse.x - start.x) + Math.abs(mouse.y - start.y) > Qt.styleHints.startDragDistance) {
                mymodel.sig_textDragged(selection())
            }
        }
        onClicked: words.deselect()
    }
    MouseArea {
        anchors.fill: parent
        acceptedButtons: Qt.RightButton
        cursorShape: words.hoveredLink !== "" ? Qt.PointingHandCursor : Qt.IBeamCursor
        onClicked: mymodel.qml_bubbleRightClicked(Role_MsgId, selection())
    }
}
