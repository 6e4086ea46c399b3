/*
 * Starts each test from a reset Wire; im is declared last, so it goes before the transport and
 * listener it uses.
 */
#pragma once

#include "recorder.h"
#include "recordingtransport.h"

/// The library over the recording transport.
class Messaging : public testing::Test
{
protected:
    Messaging()
    {
        Wire::reset();
        im.setQorTrans(&transport);
        im.setListener(&listener);
    }

    Log log;
    QORCLOUD::TransSDK transport;
    Recorder listener;
    QORCLOUD::IMSDK im{{"Debian 12", "1.0", "serial", "en_us"}};
};
