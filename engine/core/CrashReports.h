// Saves a report if this program crashes: a text file in its data folder, for whoever helps the player. It is called "crash.new" until
// tools/serve, or the next start, has told the player about it, and then "crash.log". It is never sent anywhere, and only the last is kept.
#pragma once

#include <string>
#include <string_view>

namespace CrashReports {

// From now on a crash writes a report before the program ends.
void Begin(const std::string& folder, const std::string& program);
void SetUser(const std::string& id);

// The report names the last eight things that happened. All warnings and errors of the log are among them. Any thread may call this.
void Note(std::string_view what);

}  // namespace CrashReports
