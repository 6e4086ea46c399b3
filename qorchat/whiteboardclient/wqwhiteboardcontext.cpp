/*
 * Holds the one process-wide context, which the first call creates.
 */
#include "whiteboardclient/wqwhiteboardcontext.h"

Q_GLOBAL_STATIC(WqWhiteBoardContext, processContext)

WqWhiteBoardContext* WqWhiteBoardContext::Instance()
{
    return processContext;
}
