#pragma once

#include <QKeySequence>
#include <QObject>

/// A hot key that works whichever window has the focus. It may live on any thread and be called from any other, and
/// never waits for the GUI thread. Several may have one combination: each is then activated.
class QHotkey : public QObject
{
    Q_OBJECT

public:
    /// A key code and a mask of modifiers, as X11 has them.
    struct NativeShortcut
    {
        NativeShortcut(quint32 key = 0, quint32 modifier = 0)
            : key(key)
            , modifier(modifier)
        {
        }
        bool operator==(const NativeShortcut& other) const { return key == other.key && modifier == other.modifier; }

        quint32 key;
        quint32 modifier;
    };

    explicit QHotkey(QObject* parent = nullptr);
    QHotkey(Qt::Key keyCode, Qt::KeyboardModifiers modifiers, bool registerNow, QObject* parent = nullptr);
    ~QHotkey() override;

    /// Gives the last combination back, and takes this one when asked to. False when it isn't taken: it is empty or no
    /// single combination, another program has it, or the display isn't X11's.
    bool setShortcut(const QKeySequence& shortcut, bool registerNow = true);
    bool setNativeShortcut(NativeShortcut shortcut, bool registerNow = true);

public slots:
    /// Takes the combination, or gives it back. False when it can't be taken.
    bool setRegistered(bool registered);

signals:
    /// Once for each press, however long it lasts, on the hot key's own thread.
    void activated();

private:
    NativeShortcut m_shortcut; ///< Under the lock that all hot keys share.
};
