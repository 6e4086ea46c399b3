import QtQuick 2.15

Card {
    title: Role_CardTitle
    description: Role_CardDesc
    descriptionLines: 3
    tip: Role_CardTip
}
