#pragma once

#include "ui/CustomUI/movewidget.h"

#include <QVariant>

class QSound;
class QTimer;

namespace Ui {
class WqMsgBox;
}

/// The client's message box: a text, OK and Cancel. Open one through WqDialogManager::createMsgBox. The text may hold
/// links and markup, so whoever puts other people's words into it escapes them.
class WqMsgBox : public MoveWidget
{
    Q_OBJECT

public:
    enum StandardButtonType : int {
        StandardButton_OkOnly = 1,
        StandardButton_Unchanged = 2,
        StandardButton_OkCancel = 3,
        StandardButton_None = 4,
        StandardButton_Ok = 5
    };
    /// Up to 2 it shows the text, with 3 a field for a meeting's number.
    enum MessageBoxType : int { MessageBox_Text = 0, MessageBox_Input = 3 };

    explicit WqMsgBox(QWidget* parent = nullptr);
    ~WqMsgBox() override;

    void setMessageTitle(const QString& title);
    void setMessageText(const QString& text);
    QString getMessageText() const;
    void setBtnText(const QString& cancel, const QString& ok);
    void setStandardButtons(StandardButtonType buttons);
    /// Repeats the tip sound for a minute.
    void setPlaySound(bool play);
    /// Answers with Cancel after this time.
    void startCloseWidgetTimeOut(int ms = 1800);
    /// Closes without an answer.
    void closeWidget() { close(); }
    /// 1 after OK, 0 after Cancel or the time-out, -1 without an answer.
    int closeType() const { return m_closeType; }
    void modifyTitleBar();
    void initWidgetsStyle();

    // Not used by the client itself.
    /// Comes back with the answer.
    void setUserData(const QVariant& data) { m_userData = data; }
    QVariant getUserData() const { return m_userData; }
    void setMessageBoxType(MessageBoxType type);
    void setPlaceHolderText(const QString& text);
    QString getInputText() const;

signals:
    // At most one of these, once.
    void sig_Accept(QVariant userData);
    void sig_Reject(QVariant userData);

protected:
    void closeEvent(QCloseEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;

private slots:
    void slot_onOkBtn();
    void slot_onCancelBtn();
    void slot_onCloseTimer();

private:
    void decide(int closeType, void (WqMsgBox::*signal)(QVariant));
    void openLink(const QString& link);
    void fitText();
    void stopSound();

    std::unique_ptr<Ui::WqMsgBox> ui;
    QTimer* m_closeTimer;
    QVariant m_userData;
    QSound* m_sound = nullptr; ///< While it plays.
    int m_closeType = -1;
    bool m_closed = false;
};
