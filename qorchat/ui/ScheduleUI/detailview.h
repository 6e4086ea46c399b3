#pragma once

#include "dataDef/wqperson.h"

#include <QCoreApplication>
#include <QScrollArea>

class ElidedLabel;
class QAbstractButton;
class QLabel;
class QLineEdit;
class SelectedPersonListView;

/// What the four views of the conference page are made of: rows of a caption and a value, a block of members, and
/// advanced options that unfold.
class DetailView : public QScrollArea
{
    Q_DECLARE_TR_FUNCTIONS(PageConference) // Also in each class below: the check for missing texts looks there.

public:
    static constexpr int CAPTION_WIDTH = 144;
    static constexpr int ROW_HEIGHT = 32;

    static QAbstractButton* iconButton(const char* name, const QString& icon, const QString& toolTip);
    /// Brings a part into view that has just unfolded.
    static void scrollTo(QScrollArea* area, QWidget* part);

protected:
    DetailView(const char* name, const char* searchName, const char* listName);

    /// To be called once.
    void setRows(const QList<QWidget*>& rows);
    /// Begins to show a record. Another one than before is shown from the top, and without a search.
    void beginShowing(const QString& id);

    static ElidedLabel* valueLabel(const char* name);
    /// The value gets the rest of the row.
    static QWidget* row(const QString& caption, QWidget* value);
    /// For a value that is higher than a line.
    static QWidget* block(const QString& caption, QWidget* value);
    /// The number with a button that copies it.
    static QWidget* copyable(QLabel* number, const char* buttonName);
    QWidget* membersBlock(const QString& caption, const QList<QWidget*>& buttons = {});
    /// Folded at first.
    QWidget* advancedOptions(const char* name, QWidget* body);

    /// Copies with the pictures and remarks that the user knows, the owner first.
    void showMembers(const QList<WqPerson>& people, const QString& ownerId);
    QList<WqAddressBookPtr> members() const;
    static QString setOrNot(bool isSet) { return isSet ? tr("Has been set") : tr("Has not been set"); }

    void enterEvent(QEvent* event) override;
    void leaveEvent(QEvent* event) override;
    void resizeEvent(QResizeEvent* event) override;

private:
    void fitMembers();

    QLineEdit* const m_search;
    SelectedPersonListView* const m_members;
    QString m_shownId;
};
