#pragma once

#include <QDialog>

/// A modal dialog around one widget. It deletes itself when it closes. Nothing in the client uses it.
class WqDialog : public QDialog
{
    Q_OBJECT

public:
    explicit WqDialog(QWidget* parent = nullptr);
    ~WqDialog() override;

    void setTitle(QString title);
    /// To be called once.
    void addContent(QWidget* content);

signals:
    /// Emit it to close the dialog.
    void sig_closeDialog();

private slots:
    void slot_closeDialog();
};
