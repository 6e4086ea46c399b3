import QtQuick 2.15

// For a text: the software renderer draws no further than its letters reach, in whole pixels. At an uneven scale of the
// screen they may reach one further, and would lose their tops, unless they begin just above a whole pixel.
Translate {
    y: -0.02
}
