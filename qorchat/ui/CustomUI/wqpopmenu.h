#pragma once

#include <QHash>
#include <QWidget>

class QLabel;
class RoundHeadLabel;
class WqRedDot;

/// The user's menu as a small window of its own. It hides at any press but one on its margin, and when the user turns
/// to another program; it can then be shown again. Nothing in the client opens it.
class WqPopMenu : public QWidget
{
    Q_OBJECT

public:
    explicit WqPopMenu(QWidget* parent = nullptr);

    /// Shows who is signed in now.
    void setPersonInfo();
    /// Opens the brand's help page, or the service's.
    static void getHelpUrl();

    /// Watches the whole application.
    bool eventFilter(QObject* watched, QEvent* event) override;

protected:
    void paintEvent(QPaintEvent* event) override;
    void showEvent(QShowEvent* event) override;

private:
    using Action = void (*)();

    QWidget* makeHead();
    /// A panel NAMEWgt with a label NAMELbl.
    QWidget* makeEntry(const QString& name, const QString& text, Action action);

    QHash<const QObject*, Action> m_actions;
    QLabel* namelbl;
    QLabel* departLbl;
    RoundHeadLabel* headLbl;
    QWidget* manageWgt = nullptr;
    WqRedDot* m_redDot = nullptr;
};
