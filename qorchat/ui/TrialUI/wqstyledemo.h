#pragma once

#include <QWidget>

/// For developers: Qt's widgets and the kit's in their states, to judge a skin at a glance. Its chooser changes the
/// skin of the whole application. Nothing in the client opens it.
class WqStyleDemo : public QWidget
{
    Q_OBJECT

public:
    explicit WqStyleDemo(QWidget* parent = nullptr);

private slots:
    void slot_changeStyle(int nIndex);

private:
    QWidget* makeTitleBar();
    /// Qt's common widgets, with something in them.
    static QWidget* makeCommonPage();
    /// The kit's own.
    QWidget* makeKitPage();
    /// All of Qt's, most of them twice.
    static QWidget* makeCataloguePage();
};
