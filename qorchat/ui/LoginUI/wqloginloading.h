#pragma once

#include <QWidget>

class QMovie;

/// The moving sign of a sign-in under way. It moves only while it is seen.
class WqLoginLoading : public QWidget
{
    Q_OBJECT

public:
    explicit WqLoginLoading(QWidget* parent = nullptr);

protected:
    void showEvent(QShowEvent* event) override;
    void hideEvent(QHideEvent* event) override;

private:
    QMovie* m_movie;
};
