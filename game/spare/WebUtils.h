#pragma once

#include <functional>
#include <string>

class Object;

namespace Utils {

// Loads the text at an address. `answer` is called later, with an empty text if loading failed, and not at all if `owner` is gone
// by then.
void WWWLoadText(Object& owner, const std::string& url, std::function<void(const std::string& text)> answer);

}  // namespace Utils
