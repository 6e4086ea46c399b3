#pragma once

#include <QWidget>

class QLabel;

/// What a list or page shows while it has nothing else: a picture, and words below it.
class EmptyState : public QWidget
{
    Q_OBJECT

public:
    explicit EmptyState(QWidget* parent = nullptr);

    /// Sized to fit a square with this edge.
    void setPicture(const QString& path, int edge);
    void setTitle(const QString& text);
    void setHint(const QString& text);

private:
    QLabel* m_picture;
    QLabel* m_title;
    QLabel* m_hint;
};
