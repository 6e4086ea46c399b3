#pragma once

#include <QWidget>

class QLabel;
class QToolButton;

/// A picture and a text that can be clicked, with a text of the caller's. Nothing in the client uses it.
class WqClickedWidget : public QWidget
{
    Q_OBJECT

public:
    explicit WqClickedWidget(QWidget* parent = nullptr);

    void setICon(const QString& path);
    void setText(const QString& text);
    void setIconAndText(const QString& path, const QString& text);
    QString userdata() const { return m_userdata; }
    void setUserdata(const QString& data) { m_userdata = data; }

signals:
    void sig_onClicked(QString msg);
    void clicked(bool checked = false);

private:
    QString m_userdata;
    QToolButton* m_button;
    QLabel* m_iconLabel;
};
