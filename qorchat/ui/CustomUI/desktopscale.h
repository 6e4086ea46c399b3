#pragma once

/// Has the windows follow when the user changes the scale of the desktop or of its fonts. Qt then draws in the new
/// scale at once, but in windows of the former size. To be called once.
void followDesktopScale();
