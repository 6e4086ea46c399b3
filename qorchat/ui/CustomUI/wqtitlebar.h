#pragma once

#include <QWidget>

#include <memory>

namespace Ui {
class WqTitleBar;
}

/// The title strip of a window. It has no height until setHeight gives it one, to be called after setShowType. Its
/// buttons only tell of their clicks.
class WqTitleBar : public QWidget
{
    Q_OBJECT

public:
    enum TitleButtonType : int {
        TitleButton_All = 0,
        TitleButton_Close = 1,
        TitleButton_MinMaxClose = 2,
        TitleButton_MinNorClose = 3,
        TitleButton_MinClose = 4,
        TitleButton_None = 5,
        TitleButton_NorClose = 6
    };
    enum TitleAlignType : int { TitleAlign_Left = 0, TitleAlign_Center = 1, TitleAlign_Right = 2 };

    explicit WqTitleBar(QWidget* parent = nullptr);
    ~WqTitleBar() override;

    /// A bar whose buttons act on this window. It is hidden, since the desktop's frame has the same ones.
    static WqTitleBar* makeFor(QWidget* window, TitleButtonType type);

    void setShowType(TitleButtonType type);
    void setAlignType(TitleAlignType align);
    void setTitle(const QString& title);
    void setHeight(int height);
    void setTranslucentBackground(bool translucent);

signals:
    void sig_minBtn_clicked();
    void sig_maxBtn_clicked();
    void sig_norBtn_clicked();
    void sig_closeBtn_clicked();

private slots:
    void slot_minBtn_clicked();
    void slot_maxBtn_clicked();
    void slot_norBtn_clicked();
    void slot_closeBtn_clicked();

private:
    void initWidgets();
    void initConnect();
    /// Keeps the height.
    void switchButtons(TitleButtonType type);

    std::unique_ptr<Ui::WqTitleBar> ui;
    TitleAlignType m_alignType = TitleAlign_Center;
};
