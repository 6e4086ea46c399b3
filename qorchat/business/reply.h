#pragma once

#include "common/requesttags.h"
#include "dataDef/wqjsonconvert.h"
#include "tools/jsonreader.h"

/// The service's answer to a command, with the request that it answers.
struct Reply
{
    Reply(const QJsonObject& envelope)
        : request(WqJsonConvert::stringToObject(envelope.value("reqdata").toString()))
        , result(envelope.value("result").toObject())
    {
    }

    bool succeeded() const { return result.text("type") == "SUCCESS"; }
    JsonReader data() const { return result.object("data"); }
    unsigned int tag() const { return unsigned(request.integer(RequestTag::KEY)); }

    JsonReader request;
    JsonReader result;
};
