#pragma once

#include <QFrame>

class QStackedWidget;
class QTimer;

/// The emoji picker: three pages laid over the conversation. It goes when the pointer or the focus leaves it, or when
/// the pointer hasn't come within two seconds.
class EmojiSelectWgt : public QFrame
{
    Q_OBJECT

public:
    explicit EmojiSelectWgt(QWidget* parent = nullptr);

    /// At each opening: turns to the first page, and waits for the pointer.
    void SetCurIndex();

signals:
    /// The path of the chosen emoji's picture.
    void signal_Sendselectexp(QString str);
    void sig_chatTextEditSetFocus();

protected:
    void focusOutEvent(QFocusEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;
    void enterEvent(QEvent* event) override;
    void leaveEvent(QEvent* event) override;

private:
    void addPages();
    QLayout* makePageButtons();
    void dismiss();

    QStackedWidget* m_pages;
    QTimer* m_timer;
};
