#pragma once

// Marks what a library exports; everything else stays inside it.
#define QOR_EXPORT __attribute__((visibility("default")))
