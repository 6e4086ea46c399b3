#include "qorconfsdkprivate.h"
#include "wqqorlogic_jc.h"
#include "wqqorlogic_qv.h"

std::unique_ptr<WqQorLogic_Interface> WqQorLogic_Factory::createInstance(LTYPE type)
{
    switch (type) {
    case LTYPE_AV:
        return std::make_unique<WqQorLogic_AV>();
    case LTYPE_JC:
        return std::make_unique<WqQorLogic_JC>();
    default:
        return std::make_unique<WqQorLogic_QV>();
    }
}

WqQorLogic_Interface* WqQorLogic_Factory::getInstance()
{
    const auto core = getConfContext();
    return core ? core->logic() : nullptr;
}
