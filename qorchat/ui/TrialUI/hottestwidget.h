#pragma once

#include <array>
#include <memory>
#include <QThread>
#include <QWidget>

class QCheckBox;
class QGridLayout;
class QHotkey;
class QTabWidget;

/// For developers: tries out system-wide hot keys, typed, fixed and native ones, also on threads of their own. A
/// combination that can't be taken just never counts. Nothing in the client opens it.
class HotTestWidget : public QWidget
{
    Q_OBJECT

public:
    explicit HotTestWidget(QWidget* parent = nullptr);
    ~HotTestWidget() override;

private:
    /// A hot key whose combination the user types.
    struct Playground
    {
        std::unique_ptr<QHotkey> hotkey; ///< Without a parent, so that it can move to another thread.
        QCheckBox* checkBox = nullptr;
    };

    QWidget* makePlayTab();
    void addPlayRow(QGridLayout* grid, int row);
    QWidget* makeTestTab();
    QWidget* makeThreadTab();
    QWidget* makeNativeTab();
    /// For the last two of the playground. There is no way back.
    void moveToThreads();

    QTabWidget* tabWidget;
    std::array<Playground, 5> m_playground;
    std::array<QThread, 2> m_threads;
};
