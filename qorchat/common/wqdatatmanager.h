#pragma once

#include <atomic>
#include <QObject>

class WqAppContext;

/// Where every part of the client finds the application context.
class WqDatatManager : public QObject
{
    Q_OBJECT

public:
    explicit WqDatatManager(QObject* parent = nullptr);

    static WqDatatManager* Instance();

    /// Null until start-up has set it.
    WqAppContext* getContext() const;
    /// The caller keeps the context.
    void setContext(WqAppContext* context);

private:
    std::atomic<WqAppContext*> m_context{nullptr};
};

/// The context of the running client; null until start-up has set it.
inline WqAppContext* appContext()
{
    return WqDatatManager::Instance()->getContext();
}
