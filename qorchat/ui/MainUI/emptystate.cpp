/*
 * Stacks a picture, a title and a hint in one column, each hidden until its setter first fills it,
 * so that parts left unset take no room.
 */
#include "ui/MainUI/emptystate.h"

#include "ui/CustomUI/wqcustomstyle.h"

#include <QIcon>
#include <QLabel>
#include <QVBoxLayout>

EmptyState::EmptyState(QWidget* parent)
    : QWidget(parent)
    , m_picture(new QLabel)
    , m_title(new QLabel)
    , m_hint(new QLabel)
{
    m_title->setObjectName("emptyTitle");
    WqCustomStyle::setFont(m_title, FontSize17);
    m_hint->setObjectName("emptyHint");

    auto* column = new QVBoxLayout(this);
    column->setContentsMargins(24, 24, 24, 24);
    column->setSpacing(8);
    // The stretches of 2 here and 3 at the end share out the spare height, so the content sits
    // slightly above the middle.
    column->addStretch(2);
    for (QLabel* label : {m_picture, m_title, m_hint}) {
        label->setAlignment(Qt::AlignCenter);
        label->setTextFormat(Qt::PlainText);
        label->setWordWrap(label != m_picture);
        label->hide();
        column->addWidget(label);
    }
    // Item 0 is the stretch and item 1 the picture, so the extra gap comes between picture and
    // title.
    column->insertSpacing(2, 8);
    column->addStretch(3);
}

void EmptyState::setPicture(const QString& path, int edge)
{
    m_picture->setPixmap(QIcon(path).pixmap(edge, edge));
    m_picture->show();
}

void EmptyState::setTitle(const QString& text)
{
    m_title->setText(text);
    m_title->show();
}

void EmptyState::setHint(const QString& text)
{
    m_hint->setText(text);
    m_hint->show();
}
