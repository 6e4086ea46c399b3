#pragma once

#include <QToolButton>

class WqAddressBook;

/// A person's picture with a name beside it, as the friend dialogs show him.
class PersonButton : public QToolButton
{
    Q_OBJECT

public:
    explicit PersonButton(QWidget* parent = nullptr);

    void setPerson(const WqAddressBook& person, const QString& text);

protected:
    void paintEvent(QPaintEvent* event) override;

private:
    QString m_picture;
    QString m_name;
};
