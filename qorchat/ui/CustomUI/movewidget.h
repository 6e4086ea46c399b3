#pragma once

#include <QPointer>
#include <QWidget>

#include <memory>

class MoveAndResizeImp;
class QAbstractButton;

/// The base of the client's dialogs: named and drawn as the brand wants, and telling when it closes. Show it through
/// WqDialogManager::createDialog, which gives it its frame, its place and its keys.
class MoveWidget : public QWidget
{
    Q_OBJECT

public:
    explicit MoveWidget(QWidget* parent = nullptr);
    ~MoveWidget() override;

    void setMoveEnable(bool enable);

    /// Lets Return press the accept button, and Escape the reject button or close the window. Without an accept button
    /// Return takes the only solid button in sight; a button in focus goes first.
    void setAnswersKeys(bool answers) { m_answersKeys = answers; }
    void setAnswerButtons(QAbstractButton* accept, QAbstractButton* reject = nullptr);
    /// For a question that may come while the user is typing: Return answers only a button that Tab has led to. Once
    /// the window is shown.
    void ignoreTyping();

    // Not used by the client itself.
    void setMovableHeight(int height);
    int getMovableHeight() const { return m_movableHeight; }

signals:
    /// The window closes. A dialog that wants to be closed emits it too.
    void sig_closeDialog();

    // Not emitted by the client itself.
    void sig_hideWindow();

protected:
    void closeEvent(QCloseEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;

    /// For a window without a frame, which it moves and resizes. Null where the desktop does that.
    std::unique_ptr<MoveAndResizeImp> m_engine;

private slots:
    void slot_onOEMInfoChange();

    // Not used by the client itself.
    void slot_onHideWindow();

private:
    QAbstractButton* buttonForReturn() const;

    QPointer<QAbstractButton> m_acceptButton;
    QPointer<QAbstractButton> m_rejectButton;
    int m_movableHeight = 50;
    bool m_moveEnable = true;
    bool m_answersKeys = false;
    bool m_ignoresReturn = false;
};
