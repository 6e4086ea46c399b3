import QtQuick 2.15
import Qorcloud.Chat 1.0

// Messages of all kinds, the newest at the bottom. It may begin in the middle of the conversation.
HistoryList {
    id: history

    // Set by the widget: the message that was the newest before more came.
    property string keptId
    property bool hasNewerMsg: false
    // Until the user scrolls, the list keeps its place while pictures make rows grow.
    property bool holdsPlace: true

    signal newerWanted()

    function keepPlace() {
        if (!holdsPlace) {
            return
        }
        const sought = mymodel.getIndex(soughtId)
        list.forceLayout()
        if (sought >= 0) {
            list.positionViewAtIndex(sought, ListView.Center)
        } else {
            list.positionViewAtBeginning()
        }
    }

    emptyText: qsTranslate("HistoryList", "No messages")
    onSoughtIdChanged: Qt.callLater(keepPlace)
    onKeptIdChanged: {
        list.forceLayout()
        list.positionViewAtIndex(Math.max(0, mymodel.getIndex(keptId)), ListView.Beginning)
    }
    onScrolled: {
        holdsPlace = false
        if (hasNewerMsg && !isLoadMore && belowView < 8) {
            isLoadMore = true
            newerWanted()
        }
    }

    Connections {
        target: history.list

        function onContentHeightChanged() { Qt.callLater(history.keepPlace) }
    }
    Connections {
        target: mymodel

        function onSig_qml_setCurInfo() {
            history.holdsPlace = true
            history.hasNewerMsg = false
            history.soughtId = history.keptId = ""
            tokenSearch.clearModelData()
        }
    }

    // Without a height: the history window has a search field of its own.
    SearchLineEdit {
        id: tokenSearch

        objectName: "tokenSearch"
        anchors { left: parent.left; right: parent.right; bottom: parent.bottom; leftMargin: 30; rightMargin: 30 }
        onSearchItemChange: {
            mymodel.clearSeachCondition()
            for (const token of tokens) {
                const isSender = token.type === ChatMsgListModel.SearchSender
                mymodel.addSearchCondition(token.type, isSender ? token.account : token.content)
            }
            mymodel.searchHistory()
        }
    }
}
