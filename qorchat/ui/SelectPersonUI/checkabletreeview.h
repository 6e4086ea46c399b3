#pragma once

#include "dataDef/wqaddressbook.h"

#include <QTreeView>

class SelectPersonDelegate;
class TreeModel;

/// What the picker's tree and its search list share: rows with check marks that outlive the rows. The view reports
/// what the user does; only its host's answer, setCheckedPerson or slot_unCheckedPerson, is remembered.
class CheckableTreeView : public QTreeView
{
    Q_OBJECT

public:
    /// Without canEdit the user can't remove the marks.
    void setCheckedPerson(const QStringList& ids, bool canEdit);
    bool isChecked(const QString& id) const { return m_checked.contains(id); }
    /// No person is checked beyond this many marks, the fixed ones included. Below 1 there is no limit.
    void setCheckLimit(int limit) { m_limit = limit; }
    void setIsSingleSelected(bool single);

    /// Only reports the text: to jump there would let a blank in a name check a row.
    void keyboardSearch(const QString& text) override;

public slots:
    void slot_unCheckedPerson(WqAddressBookPtr personInfo);

signals:
    void sig_checkedPerson(WqAddressBookPtr personInfo);
    void sig_unCheckedPerson(WqAddressBookPtr personInfo);
    /// The user has begun to type a name.
    void sig_typed(const QString& text);

protected:
    explicit CheckableTreeView(QWidget* parent);

    /// To be called after rows have come.
    void restoreMarks();
    /// What the view says while it has no rows.
    void setEmptyText(const QString& text);

    void drawBranches(QPainter*, const QRect&, const QModelIndex&) const override {}
    void keyPressEvent(QKeyEvent* event) override;
    void paintEvent(QPaintEvent* event) override;

    TreeModel* const m_model;
    SelectPersonDelegate* const m_delegate;

private slots:
    void slot_checkedPerson(bool isChecked, WqAddressBookPtr personInfo);

private:
    QMap<QString, bool> m_checked; ///< Id to whether the user may remove the mark.
    QString m_emptyText;
    int m_limit = 0;
};
