#pragma once

#include "dataDef/wqconference.h"
#include "dataDef/wqconferenceroom.h"
#include "tools/jsonreader.h"

// The records that both answers and pushes bring, as the lists show them.

/// With a picture of its owner, if it has one.
WqConferenceRoom roomOf(const JsonReader& json);
WqConference templateOf(const JsonReader& json);
