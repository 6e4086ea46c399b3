import QtQuick 2.15

Card {
    title: Role_CardTitle !== "" ? Role_CardTitle : display
    description: Role_CardDesc
    tip: qsTranslate("MessageList", "Link")
    icon: root.pictures + "link.png"
    opens: false
}
