#pragma once

/// Whether see-through windows show what lies behind them. Where they can't, their clear parts are black.
bool isDesktopCompositing();
