import QtQuick 2.15

// The messages of a merged record, which is read from its beginning.
MessageList {
    id: record

    property bool isAtBeginning: true

    function keepPlace() {
        if (isAtBeginning) {
            list.positionViewAtEnd()
        }
    }

    isHistory: true
    onScrolled: isAtBeginning = false

    Connections {
        target: record.list

        function onContentHeightChanged() { Qt.callLater(record.keepPlace) }
    }
}
