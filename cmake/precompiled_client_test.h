#pragma once

#include "precompiled_client.h"

#include <gmock/gmock.h>
#include <nlohmann/json.hpp>
#include <QSignalSpy>
#include <QTest>
