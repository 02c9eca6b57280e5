/*
 * Turns hex text into a colour through eight digits, two for each channel. The last two start as
 * 15, so a text without alpha is opaque.
 */
#include "engine/core/Color.h"

Color Color::FromHex(std::string_view text, Color otherwise) {
    if (text.starts_with('#')) text.remove_prefix(1);
    if (text.size() != 3 && text.size() != 6 && text.size() != 8) return otherwise;
    int digits[8] = {0, 0, 0, 0, 0, 0, 15, 15};
    for (size_t i = 0; i < text.size(); ++i) {
        char c = text[i];
        int digit = c >= '0' && c <= '9' ? c - '0' : c >= 'a' && c <= 'f' ? c - 'a' + 10 : c >= 'A' && c <= 'F' ? c - 'A' + 10 : -1;
        if (digit < 0) return otherwise;
        // A short digit fills both places: "#f80" becomes ff, 88, 00.
        if (text.size() == 3) digits[2 * i] = digits[2 * i + 1] = digit;
        else digits[i] = digit;
    }
    auto part = [&](int i) { return static_cast<float>(digits[2 * i] * 16 + digits[2 * i + 1]) / 255; };
    return {part(0), part(1), part(2), part(3)};
}
