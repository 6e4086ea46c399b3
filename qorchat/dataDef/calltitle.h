#pragma once

#include <QString>

class WqConference;

/// What a call between two people goes by, in the user's language: "Anna's conference with Ben".
QString callTitle(const WqConference& call);
