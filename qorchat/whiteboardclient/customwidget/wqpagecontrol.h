#pragma once

#include <QWidget>

class QLineEdit;

/// Steps through pages. It knows no limits; its counter and the number that it shows are set apart.
class WqPageControl : public QWidget
{
    Q_OBJECT

public:
    explicit WqPageControl(QWidget* parent = nullptr);

    /// Sets the counter alone.
    void setCurrentPageNum(int pageNum) { m_page = pageNum; }
    /// Shows the number, and leaves the counter.
    void updatePageNum(int pageNum);

signals:
    void sig_changePage(int pageNum);

private:
    void on_pushButton_pre_clicked();
    void on_pushButton_next_clicked();
    void on_lineEdit_editingFinished();
    void askFor(int pageNum);

    QLineEdit* m_field;
    int m_page = 0;
};
