// Saves a report if the game crashes: a text file in the player's data folder, for whoever helps them. It is called "crash.new", and from
// the next start on "crash.log". It is never sent anywhere, and only the last one is kept.
#pragma once

#include <string>

namespace CrashReports {

// From now on a crash writes a report before the program ends.
void Begin(const std::string& folder, const std::string& version);
void SetUser(const std::string& id);

}  // namespace CrashReports
