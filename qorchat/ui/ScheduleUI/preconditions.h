#pragma once

// What planning or starting a conference needs. Each tells the user when it is missing.

bool checkConnected();
bool checkBookableRooms();
