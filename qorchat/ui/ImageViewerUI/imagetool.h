#pragma once

#include <QFrame>

class QLabel;
class QPushButton;

/// The viewer's tool bar. It only turns clicks into signals.
class ImageTool : public QFrame
{
    Q_OBJECT

public:
    explicit ImageTool(QWidget* parent = nullptr);

    void setImgScale(int percent);
    /// All but the two that page.
    void setBtnsEnable(bool enable);
    void setImgIsRotate(bool enable);
    void setSaveBtnEnable(bool enable);
    void setLeftBtnEnable(bool enable);
    void setRightBtnEnable(bool enable);
    /// Without a signal.
    void setFullScreenBtnChecked(bool checked);

signals:
    void sig_left();
    void sig_right();
    void sig_onImgRestore();
    /// Smaller.
    void sig_onImgScale();
    void sig_onImgExpand();
    void sig_onImgScreeenFull(bool isFull);
    void sig_onImgRotate();
    void sig_onImgSave();

private:
    template<class Signal>
    QPushButton* addButton(const char* name, const QString& icon, const QString& tip, Signal signal);

    QLabel* m_scale;
    QPushButton* m_left;
    QPushButton* m_right;
    QPushButton* m_fullScreen;
    QPushButton* m_rotate;
    QPushButton* m_save;
};
