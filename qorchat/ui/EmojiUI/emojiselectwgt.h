#pragma once

#include <QFrame>

class QStackedWidget;
class QTimer;

/// The emoji picker: three pages laid over the conversation. The keys stay in the editor, since an input method needs a
/// word's first letter, too. The picker goes when the pointer leaves it, or hasn't come within ten seconds, and when
/// the user goes on elsewhere.
class EmojiSelectWgt : public QFrame
{
    Q_OBJECT

public:
    explicit EmojiSelectWgt(QWidget* parent = nullptr);

    /// At each opening: turns to the first page, and waits for the pointer.
    void SetCurIndex();

    bool eventFilter(QObject* object, QEvent* event) override;

signals:
    /// The path of the chosen emoji's picture.
    void signal_Sendselectexp(QString str);

protected:
    void showEvent(QShowEvent* event) override;
    void hideEvent(QHideEvent* event) override;
    void enterEvent(QEvent* event) override;
    void leaveEvent(QEvent* event) override;

private:
    void addPages();
    QLayout* makePageButtons();

    QStackedWidget* m_pages;
    QTimer* m_timer;
};
