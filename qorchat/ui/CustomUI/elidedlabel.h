#pragma once

#include <QLabel>

/// One line of somebody's words, as plain text. What doesn't fit is cut off, and told by the tool tip.
class ElidedLabel : public QLabel
{
    Q_OBJECT

public:
    explicit ElidedLabel(QWidget* parent = nullptr);

    /// text() gives it back on one line, and uncut.
    void setFullText(const QString& text);

    QSize minimumSizeHint() const override;

protected:
    bool event(QEvent* event) override;
    void paintEvent(QPaintEvent* event) override;

private:
    QString shownText() const;
};
