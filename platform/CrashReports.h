// What is known about a run that came to a bad end: a text in the player's data folder, "crash.log", for whoever is asked for help.
// It never leaves this machine by itself, and only the last one is kept.
#pragma once

#include <string>

namespace CrashReports {

// From now on the program writes one when it fails, and fails all the same.
void Begin(const std::string& folder, const std::string& version);
void SetUser(const std::string& id);

}  // namespace CrashReports
