import QtQuick 2.15

// Text that is never taken for markup unless it says so.
Text {
    property int size: 14

    font: mymodel.getFont(size)
    color: "#1d2433"
    textFormat: Text.PlainText
    renderType: Text.NativeRendering
    horizontalAlignment: Text.AlignLeft // Else letters that run from right to left would stand at the right.
    elide: Text.ElideRight
    maximumLineCount: 1
    wrapMode: maximumLineCount > 1 ? Text.Wrap : Text.NoWrap
    transform: WholeLetters {}
}
