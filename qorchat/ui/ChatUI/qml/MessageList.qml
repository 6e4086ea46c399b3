import QtQuick 2.15

// What the lists of messages share: the newest message at the bottom, the scroll bar, and the way to older messages.
// Rows and bubbles read their settings from "root".
Rectangle {
    id: root

    // One layout for everybody's messages, with name and time, as a history shows them.
    property bool isHistory: false
    // Otherwise the newest message is at the bottom.
    property bool newestOnTop: false
    property alias delegate: list.delegate
    // Set by the widget. Animations run only while they are seen.
    property bool isShown: false
    // Set by the widget. Otherwise the user looks at another window.
    property bool isInFront: false
    property string currentAccount
    // The message that the user has asked for, in a history.
    property string soughtId
    property bool hasMoreMsg: false
    property bool isLoadMore: false
    property bool isEdit: false
    property bool encrypted: false

    readonly property alias list: list
    readonly property real belowView: Math.max(0, list.originY + list.contentHeight - list.contentY - list.height)
    readonly property real widestBubble: isHistory ? width - 96 : Math.max(240, width * 0.62)
    readonly property int msgBgRadius: 12
    readonly property color textColor: "#1d2433"
    readonly property color descColor: mymodel.quietText
    readonly property color sendMsgBgColor: Qt.tint("white", Qt.rgba(mymodel.accent.r, mymodel.accent.g, mymodel.accent.b, 0.13))
    readonly property color receiveMsgBgColor: "#f1f2f5"
    readonly property color burnMsgBgColor: "#c94f1d"
    readonly property string pictures: "qrc:/PicQML/QrcFile/PicQML/"

    // The user has moved the list.
    signal scrolled()

    function scrollTo(y) {
        const last = list.originY + Math.max(0, list.contentHeight - list.height)
        list.contentY = Math.round(Math.max(list.originY, Math.min(y, last)))
        scrolled()
    }

    // Upwards for a positive step, and at the top on to older messages.
    function scrollBy(step) {
        if (step > 0 && !newestOnTop && list.contentY - step <= list.originY) {
            askForMore()
        }
        scrollTo(list.contentY - step)
    }

    function askForMore() {
        if (hasMoreMsg && !isLoadMore) {
            isLoadMore = true
            mymodel.qml_fetchMoreData()
        }
    }

    clip: true
    focus: true
    Keys.onPressed: {
        const steps = { [Qt.Key_Up]: 48, [Qt.Key_Down]: -48, [Qt.Key_PageUp]: height - 48, [Qt.Key_PageDown]: 48 - height }
        event.accepted = event.key in steps
        if (event.accepted) {
            scrollBy(steps[event.key])
        }
    }

    Connections {
        target: mymodel

        function onSig_qml_setCurInfo(account, sessionId, isEncrypted) {
            root.currentAccount = account
            root.encrypted = isEncrypted
            root.hasMoreMsg = false
            root.isLoadMore = false
        }
        function onSig_qml_canFetchMore(bFlag) {
            root.hasMoreMsg = bFlag
            root.isLoadMore = false
        }
        function onSig_qml_canMultiSelect(bFlag) { root.isEdit = bFlag }
        function onSig_jumpToMessage(query, msgId) {
            root.scrolled()
            list.forceLayout()
            list.positionViewAtIndex(Math.max(0, mymodel.getIndex(msgId)), ListView.Center)
            root.scrolled()
        }
    }

    Image {
        anchors.centerIn: parent
        source: root.encrypted ? "qrc:/Icon/QrcFile/Icon/secretGroupBg.svg" : ""
    }

    // The list itself takes neither wheel nor drag: dragging selects text.
    MouseArea {
        anchors.fill: parent
        acceptedButtons: Qt.NoButton
        onWheel: root.scrollBy(wheel.pixelDelta.y !== 0 ? wheel.pixelDelta.y : wheel.angleDelta.y * 0.6)
    }

    ListView {
        id: list

        objectName: "messageList"
        y: root.newestOnTop ? 0 : Math.min(0, contentHeight - height) // A short conversation stands at the top.
        width: parent.width
        height: parent.height
        model: mymodel
        verticalLayoutDirection: root.newestOnTop ? ListView.TopToBottom : ListView.BottomToTop
        interactive: false
        currentIndex: -1
        cacheBuffer: 0
        displayMarginBeginning: 120
        displayMarginEnd: 120
        delegate: MessageRow {}
        header: Item { height: 8 }
        footer: Item {
            width: list.width
            height: root.hasMoreMsg ? 36 : 8

            Words {
                objectName: "viewMore"
                anchors.centerIn: parent
                visible: root.hasMoreMsg && !root.isLoadMore
                text: qsTranslate("MessageList", "View more messages")
                size: 12
                color: mymodel.accent

                ClickArea { onClicked: root.askForMore() }
            }
            Spinner {
                anchors.centerIn: parent
                visible: root.isLoadMore
            }
        }
    }

    MouseArea {
        id: scrollBar

        readonly property real handleHeight: Math.max(28, height * list.visibleArea.heightRatio)
        readonly property real range: list.contentHeight - list.height
        property real grip

        function follow(y) { root.scrollTo(list.originY + range * (y - grip) / (height - handleHeight)) }

        anchors.right: parent.right
        width: 10
        height: parent.height
        visible: range > 0
        hoverEnabled: true
        onPressed: {
            const isOnHandle = mouse.y >= handle.y && mouse.y <= handle.y + handleHeight
            grip = isOnHandle ? mouse.y - handle.y : handleHeight / 2
            follow(mouse.y)
        }
        onPositionChanged: if (pressed) follow(mouse.y)

        Rectangle {
            id: handle

            x: 2
            y: scrollBar.range > 0 ? (parent.height - height) * Math.max(0, 1 - root.belowView / scrollBar.range) : 0
            width: 6
            height: scrollBar.handleHeight
            radius: 3
            color: scrollBar.containsMouse || scrollBar.pressed ? "#73414d68" : "#40414d68"
        }
    }
}
