#pragma once

#include "dataDef/wqperson.h"

#include <QFrame>

class AtPeronListModel;
class QListView;

/// The mention picker, laid over its parent. The focus stays in the editor: while the picker is shown it takes Up,
/// Down, Return and Escape from whoever has it, and a press elsewhere hides it.
class AtPersonListWgt : public QFrame
{
    Q_OBJECT

public:
    explicit AtPersonListWgt(QWidget* parent = nullptr);

    void setModel(const wqUserPtrList& persons, const QMap<QString, QString>& names);
    /// The first row that is left becomes the current one.
    void dataFilter(const QString& text);
    /// Up to five rows high; hides the picker if it has none.
    void recalculateHeight();

    bool eventFilter(QObject* object, QEvent* event) override;

signals:
    void sig_itemClicked(QString name, QString account);

protected:
    void showEvent(QShowEvent* event) override;
    void hideEvent(QHideEvent* event) override;

private:
    bool takesKey(int key);
    void pick(const QModelIndex& index);

    AtPeronListModel* m_model;
    QListView* m_listView;
};
