/*
 * Puts a text above a row of buttons, one for each name, and turns a click into a signal by the
 * button's id, which is its place among the names. Id 0 rejects and asks to have the box closed; a
 * higher id is accepted and leaves the box open.
 */
#include "ui/CustomUI/wqmessagebox.h"

#include "ui/CustomUI/wqpublicbtn.h"

#include <QHBoxLayout>
#include <QLabel>

WqMessageBox::WqMessageBox(QStringList buttonNames, QWidget* parent)
    : MoveWidget(parent)
    , m_message(new QLabel(this))
    , m_buttonNames(std::move(buttonNames))
{
    // Cancel has to come first here, since id 0 is the one that rejects.
    if (m_buttonNames.isEmpty()) {
        m_buttonNames << QObject::tr("cancel") << QObject::tr("ok");
    }
    initWidget();
    initWidgetStyle();
    initConnections();
}

void WqMessageBox::initWidget()
{
    setMinimumHeight(150);
    setMinimumWidth(400);
    setMaximumWidth(600);
    m_message->setWordWrap(true);
    m_message->setAlignment(Qt::AlignCenter);
    m_message->setTextFormat(Qt::PlainText);

    auto* row = new QHBoxLayout;
    row->setSpacing(10);
    row->setMargin(0);
    for (int id = 0; id < m_buttonNames.size(); ++id) {
        auto* button = new WqPublicBtn(this);
        button->setText(m_buttonNames[id]);
        button->setFixedHeight(36);
        button->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Expanding);
        m_buttons.addButton(button, id);
        row->addWidget(button);
    }
    auto* column = new QVBoxLayout(this);
    column->setSpacing(20);
    column->setContentsMargins(20, 10, 20, 20);
    column->addWidget(m_message);
    column->addLayout(row);
    adjustSize();
    // With more than one way to accept, Return picks none.
    setAnswerButtons(m_buttonNames.size() == 2 ? m_buttons.button(1) : nullptr, m_buttons.button(0));
}

void WqMessageBox::initWidgetStyle()
{
    for (QAbstractButton* button : m_buttons.buttons()) {
        // The cast holds because initWidget puts nothing but WqPublicBtn into the group.
        static_cast<WqPublicBtn*>(button)->setBtnStyle(m_buttons.id(button) == 0 ? BtnStyle_Hollow : BtnStyle_Solid);
    }
}

void WqMessageBox::initConnections()
{
    // The signature picks the overload that carries the id, so the slot gets the numbers that
    // initWidget gave out.
    connect(&m_buttons, SIGNAL(buttonClicked(int)), this, SLOT(slot_btnCliced(int)));
}

void WqMessageBox::setMessage(const QString& text)
{
    m_message->setText(text);
}

void WqMessageBox::slot_btnCliced(int btnId)
{
    if (btnId == 0) {
        emit sig_reject();
        emit sig_closeDialog();
    } else {
        emit sig_accept(btnId);
    }
}
