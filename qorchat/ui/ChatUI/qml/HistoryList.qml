import QtQuick 2.15

// What the lists of the history window share: each says so when its query has found nothing.
MessageList {
    id: found

    property string emptyText
    property bool isAnswered: false

    isHistory: true
    onScrolled: if (newestOnTop && belowView < 8) askForMore()

    Connections {
        target: mymodel

        function onSig_qml_setCurInfo() { found.isAnswered = false }
        function onSig_qml_canFetchMore() { found.isAnswered = true }
    }

    Words {
        objectName: "emptyText"
        anchors.horizontalCenter: parent.horizontalCenter
        y: Math.round(parent.height * 0.4)
        visible: found.isAnswered && found.list.count === 0
        text: found.emptyText
        color: found.descColor
    }
}
