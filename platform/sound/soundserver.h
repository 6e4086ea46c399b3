#pragma once

#include <array>
#include <QObject>
#include <QTimer>
#include <vector>

struct pa_context;
struct pa_glib_mainloop;

/// The sound server that nearly every desktop has. One connection is kept, is renewed when the server comes back, and
/// hears of all changes. Nothing waits for an answer. For the GUI thread.
class SoundServer : public QObject
{
    Q_OBJECT
public:
    static SoundServer& instance();

    enum State { Asked, Absent, Present };
    /// One that was present stays so: it will come back, and nobody else should take its devices meanwhile.
    State state() const { return m_state; }
    /// How often it has been found. What was made before the last time may have lost it.
    int starts() const { return m_starts; }

    enum Kind { Microphone, Loudspeaker };
    struct Device
    {
        QString id;
        QString name; ///< for people
        bool isStandard;
    };
    using Devices = std::vector<Device>;
    /// As it last named them.
    const Devices& devices(Kind kind) const { return m_devices[kind]; }

    /// Nothing while it is away.
    pa_context* context() const;
    /// Ends the connection, with all that it was asked for, and looks for the server anew.
    void lose();

signals:
    void changed();  ///< the state or the devices
    void answered(); ///< which it does whenever anything about a device changes, and when it has come back

private:
    explicit SoundServer(QObject* parent);
    ~SoundServer() override;

    void connectToServer();
    void disconnectFromServer();
    void follow();
    void ask();
    void add(Kind kind, const char* id, const char* name);
    void take();

    pa_glib_mainloop* const m_loop;
    pa_context* m_context = nullptr;
    State m_state = Asked;
    int m_starts = 0;
    std::array<Devices, 2> m_devices;
    std::array<Devices, 2> m_coming;
    std::array<QString, 2> m_standard;
    QTimer m_again;
    QTimer m_soon;
};
