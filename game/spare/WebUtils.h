#pragma once

#include <functional>
#include <string>

class Object;

namespace Utils {

// The text at an address, or an empty one when it cannot be had. Told later, since no frame waits for a server, and not at all
// when `owner` is gone.
void WWWLoadText(Object& owner, const std::string& url, std::function<void(const std::string& text)> answer);

}  // namespace Utils
