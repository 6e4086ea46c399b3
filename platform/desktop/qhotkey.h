#pragma once

#include <QAbstractNativeEventFilter>
#include <QKeySequence>
#include <QObject>

/// A hot key that works whichever window has the focus.
class QHotkey : public QObject, private QAbstractNativeEventFilter
{
    Q_OBJECT

public:
    explicit QHotkey(QObject* parent = nullptr);
    ~QHotkey() override;

    /// Gives the last combination back, and takes this one when asked to. False when it isn't taken: it is empty or no
    /// single combination, another program has it, or the display isn't X11's.
    bool setShortcut(const QKeySequence& shortcut, bool registerNow = true);

signals:
    /// Once for each press, however long it lasts.
    void activated();

private:
    bool nativeEventFilter(const QByteArray& eventType, void* message, long* result) override;
    void unregister();

    quint8 m_keyCode = 0;
    quint16 m_modifiers = 0;
    quint32 m_releasedAt = 0;
};
