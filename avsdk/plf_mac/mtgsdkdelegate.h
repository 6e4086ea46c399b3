#pragma once

#include "avengine_meetingsdk_macos.h"
#include "qorjson.h"

namespace QORCLOUD {

/// A delegate of the meeting service that tells the engine's user. The service may keep it for longer than the engine
/// lives; then it does nothing.
template<class Interface>
class MtgSdkDelegate : public Interface
{
public:
    using Engine = AVEngine_MeetingSdk_Macos;
    using Link = std::shared_ptr<Reachable<Engine>>;

    explicit MtgSdkDelegate(Link engine)
        : m_engine(std::move(engine))
    {
    }

protected:
    template<class Call>
    void withEngine(Call&& call)
    {
        m_engine->reach(call);
    }

    /// A null value goes as an empty text.
    void notify(const char* group, const char* type, const nlohmann::json& data)
    {
        const std::string text = data.is_null() ? std::string() : Qor::Json::dump(data);
        withEngine([&](Engine& engine) { engine.sendNotify(group, type, text); });
    }

private:
    const Link m_engine;
};

/// The name that a code of the service has, or null.
template<std::size_t Size>
const char* nameOf(int code, const char* const (&names)[Size])
{
    return code >= 0 && static_cast<std::size_t>(code) < Size ? names[code] : nullptr;
}

} // namespace QORCLOUD
