import QtQuick 2.15
import Qorcloud.Chat 1.0

// A person, or a whiteboard.
Card {
    readonly property bool isWhiteboard: Role_FileName === "whiteboard_test"

    title: Role_CardTitle
    tip: Role_CardTip
    icon: isWhiteboard ? root.pictures + "whiteboardCard.png" : mymodel.headUrl(Role_CardImg, Role_CardTitle, 40)
    fillsTile: !isWhiteboard
    opens: Role_MsgType === MsgKind.Card
}
