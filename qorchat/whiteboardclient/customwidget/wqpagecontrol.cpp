/*
 * Turns two buttons and a number field into requests for a page. All three end in askFor(), which
 * moves the counter and emits sig_changePage. The buttons leave the field's text as it is, so the
 * new number shows once updatePageNum() is called.
 */
#include "whiteboardclient/customwidget/wqpagecontrol.h"

#include "ui/CustomUI/wqinputlineedit.h"

#include <QHBoxLayout>
#include <QPushButton>

WqPageControl::WqPageControl(QWidget* parent)
    : QWidget(parent)
    , m_field(new WqInputLineEdit)
{
    setObjectName("WqPageControl");
    auto* previous = new QPushButton(tr("pre"));
    previous->setObjectName("pushButton_pre");
    auto* next = new QPushButton(tr("next"));
    next->setObjectName("pushButton_next");
    m_field->setObjectName("lineEdit");
    m_field->setMaximumWidth(40);
    updatePageNum(m_page);

    auto* row = new QHBoxLayout(this);
    row->setContentsMargins({});
    row->addWidget(previous);
    row->addWidget(m_field);
    row->addWidget(next);

    connect(previous, &QPushButton::clicked, this, &WqPageControl::on_pushButton_pre_clicked);
    connect(next, &QPushButton::clicked, this, &WqPageControl::on_pushButton_next_clicked);
    connect(m_field, &QLineEdit::editingFinished, this, &WqPageControl::on_lineEdit_editingFinished);
}

void WqPageControl::updatePageNum(int pageNum)
{
    // setText() doesn't emit editingFinished, so showing a number asks for no page.
    m_field->setText(QString::number(pageNum));
}

void WqPageControl::on_pushButton_pre_clicked()
{
    askFor(m_page - 1);
}

void WqPageControl::on_pushButton_next_clicked()
{
    askFor(m_page + 1);
}

void WqPageControl::on_lineEdit_editingFinished()
{
    // Text that is no number gives 0, which is asked for like any other page.
    askFor(m_field->text().toInt());
}

void WqPageControl::askFor(int pageNum)
{
    // Set before the signal, so a listener that calls setCurrentPageNum() has the last word.
    m_page = pageNum;
    emit sig_changePage(pageNum);
}
