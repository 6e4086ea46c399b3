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

    void setMovableHeight(int height);
    int getMovableHeight() const { return m_movableHeight; }
    void setMoveEnable(bool enable);

    /// A window that answers the keys closes on Escape. Return presses the button in focus, else the accept button, or
    /// without one the only solid button in sight.
    void setAnswerKeys(bool enable) { m_answerKeys = enable; }
    void setAcceptButton(QAbstractButton* button);

signals:
    /// The window closes. A dialog that wants to be closed emits it too.
    void sig_closeDialog();
    void sig_hideWindow();

protected:
    void closeEvent(QCloseEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;

private slots:
    void slot_onHideWindow();
    void slot_onOEMInfoChange();

private:
    QAbstractButton* buttonForReturn() const;

    std::unique_ptr<MoveAndResizeImp> m_engine;
    int m_movableHeight = 50;
    bool m_moveEnable = true;
    bool m_answerKeys = false;
    QPointer<QAbstractButton> m_acceptButton;
};
