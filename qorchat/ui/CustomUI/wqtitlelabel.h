#pragma once

#include <QLabel>

/// The title of a page or dialog; the skin knows it by its class.
class WqTitleLabel : public QLabel
{
    Q_OBJECT

public:
    using QLabel::QLabel;
};
