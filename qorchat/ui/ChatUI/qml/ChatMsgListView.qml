import QtQuick 2.15

// The open conversation: it stays with the newest message unless the user has left it, and then tells what he misses.
MessageList {
    id: chat

    property bool followsNewest: true
    property int newCount: 0
    property int unreadCount: 0
    property string unreadId
    property var mentions: []
    readonly property bool isSeen: isShown && isInFront

    function showNewest() {
        followsNewest = true
        newCount = 0
        Qt.callLater(keepPlace)
    }

    function keepPlace() {
        if (followsNewest) {
            list.positionViewAtBeginning()
        }
        dropTipsOfSeen()
    }

    function isInView(msgId) {
        const row = list.itemAtIndex(mymodel.getIndex(msgId))
        return row !== null && row.y + row.height > list.contentY + 16 && row.y < list.contentY + list.height - 16
    }

    function dropTipsOfSeen() {
        if (!isSeen) {
            return
        }
        if (unreadCount > 0 && isInView(unreadId)) {
            unreadCount = 0
        }
        if (mentions.some(mention => isInView(mention.msgId))) {
            mentions = mentions.filter(mention => !isInView(mention.msgId))
        }
    }

    onScrolled: {
        followsNewest = belowView < 8
        newCount = followsNewest ? 0 : newCount
        Qt.callLater(dropTipsOfSeen)
    }
    onHeightChanged: Qt.callLater(keepPlace)
    onIsSeenChanged: {
        if (isSeen && followsNewest && unreadCount === 0) {
            mymodel.qml_tellUnread()
        }
        Qt.callLater(keepPlace)
    }

    Connections {
        target: chat.list

        function onContentHeightChanged() { Qt.callLater(chat.keepPlace) }
    }

    Connections {
        target: mymodel

        function onSig_qml_setCurInfo() {
            chat.unreadCount = 0
            chat.mentions = []
            chat.showNewest()
        }
        function onSig_qml_scrollToBottom() { chat.showNewest() }
        function onSig_qml_newMsg() {
            if (!chat.followsNewest) {
                ++chat.newCount
            } else if (!chat.isSeen && chat.unreadCount > 0) {
                ++chat.unreadCount // The tip leads to older ones.
            }
            Qt.callLater(chat.keepPlace)
        }
        function onSig_qml_addAtMsg(msgId, name) { chat.mentions = chat.mentions.concat({ msgId: msgId, name: name }) }
        function onSig_qml_unreadMsg(msgId, unreadCount) {
            chat.unreadId = msgId
            chat.unreadCount = unreadCount
            Qt.callLater(chat.keepPlace)
        }
    }

    MsgToolTip {
        objectName: "unreadTip"
        anchors { top: parent.top; right: parent.right; topMargin: 8; rightMargin: 20 }
        visible: chat.unreadCount > 0
        text: "▲ " + qsTranslate("MessageList", "%n new message(s)", "", chat.unreadCount)
        onClicked: {
            chat.unreadCount = 0
            mymodel.qml_jumpToUnread()
        }
        onClosed: chat.unreadCount = 0
    }

    Column {
        anchors { bottom: parent.bottom; right: parent.right; bottomMargin: 12; rightMargin: 20 }
        spacing: 8

        MsgToolTip {
            objectName: "mentionTip"
            anchors.right: parent.right
            visible: chat.mentions.length > 0
            text: chat.mentions.length === 1 ? qsTranslate("MessageList", "%1 mentioned you").arg(chat.mentions[0].name)
                                             : qsTranslate("MessageList", "%1 persons mentioned you").arg(chat.mentions.length)
            onClicked: {
                const first = chat.mentions[0]
                chat.mentions = chat.mentions.slice(1)
                mymodel.qml_jumpToMessage(first.msgId)
            }
            onClosed: chat.mentions = []
        }
        MsgToolTip {
            objectName: "newMessageTip"
            anchors.right: parent.right
            visible: chat.newCount > 0
            text: "▼ " + qsTranslate("MessageList", "%n new message(s)", "", chat.newCount)
            onClicked: chat.showNewest()
            onClosed: chat.newCount = 0
        }
    }
}
