#pragma once

#include <string>

/// A small PNG portrait: head and shoulders before a colour that the name chooses.
std::string portrait(const std::string& name);
