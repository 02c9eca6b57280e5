#pragma once

// Whether the server knows a newer application, and whether the player must take it.
enum class AppUpdateResult { Newest, Suggested, Force };
