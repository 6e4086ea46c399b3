/*
 * Sends the current text to the service once typing has paused, or at once through hurry(), and
 * assigns answers by the text they carry. A text in m_text means that its answer is still to come.
 * Hurried texts that a new search replaces are kept aside, so that their answers can go out as
 * late ones.
 */
#include "ui/AddressBookUI/directorysearch.h"

#include "common/wqconnectmanager.h"

#include <chrono>

using Hub = WqConnectManager;

namespace {

constexpr std::chrono::milliseconds TYPING_PAUSE(500);

} // namespace

DirectorySearch::DirectorySearch(QObject* parent)
    : QObject(parent)
    , m_pause(this)
{
    m_pause.setObjectName("searchTimer");
    m_pause.setSingleShot(true);
    m_pause.setInterval(TYPING_PAUSE);
    connect(&m_pause, &QTimer::timeout, this, &DirectorySearch::search);
    const Hub* const hub = Hub::Instance();
    connect(hub, &Hub::sig_onSearchDepartment, this, [this](const QString& text, const WqAddressBookOutMap& people) {
        // After "an" and then "ann", an answer for "an" is dropped unless it was hurried. The text
        // is cleared before the signal, because a slot may call hurry() and must not be told to
        // wait.
        if (!m_text.isEmpty() && text == m_text) {
            m_text.clear();
            emit sig_found(people);
        } else if (m_overtaken.removeOne(text)) {
            emit sig_foundLate(people);
        }
    });
    connect(hub, &Hub::sig_onSearchFailed, this, [this](const QString& text) {
        if (!m_text.isEmpty() && text == m_text) {
            // The text is kept, so that a new connection or another hurry() sends it again.
            m_wasHurried = false;
            emit sig_failed();
        }
    });
    connect(hub, &Hub::sig_serverConnectedStatusChanged, this, [this](bool isConnected) {
        if (isConnected) {
            search();
        }
    });
}

void DirectorySearch::start(const QString& text)
{
    if (m_wasHurried && !m_text.isEmpty()) {
        m_overtaken.append(m_text);
    }
    m_text = text;
    m_wasHurried = false;
    // Starting a running timer begins the pause anew: texts at 0 and 300 ms lead to one search at
    // 800 ms.
    text.isEmpty() ? m_pause.stop() : m_pause.start();
}

bool DirectorySearch::hurry()
{
    // A second call sends nothing more, but still reports that an answer is awaited.
    if (!m_text.isEmpty() && !m_wasHurried) {
        m_wasHurried = true;
        m_pause.stop();
        search();
    }
    return !m_text.isEmpty();
}

void DirectorySearch::search()
{
    if (!m_text.isEmpty()) {
        emit Hub::Instance()->sig_searchDepartment(m_text);
    }
}
