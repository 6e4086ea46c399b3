import QtQuick 2.15

// The map that a sender names is never fetched.
Card {
    title: Role_CardTip !== "" ? Role_CardTip : display
    tip: qsTranslate("MessageList", "Location")
    icon: root.pictures + "position.png"
    opens: false
}
