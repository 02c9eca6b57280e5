#include "game/spare/SmallUtils.h"

#include "engine/core/Clock.h"
#include "engine/core/Device.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/data/Digests.h"
#include "engine/data/Utf8.h"
#include "game/core/Format.h"
#include "game/core/TextUtils.h"
#include "game/economy/RewardUtils.h"
#include "game/save/StorageCook.h"
#include "game/world/ClientMgr.h"
#include "platform/AdvertisingId.h"

#include <cmath>

std::vector<int> CommonUtils::GenerateRandom(int count, int min, int max) {
    int64_t range = int64_t{max} - min;
    if (count < 0 || range <= 0 || range > INT32_MAX || count > range) {
        Log::Error("cannot draw {} different numbers from {} to {}", count, min, max);
        return {};
    }
    std::vector<int> numbers = Random::Instance().Distinct(count, static_cast<int>(range));
    for (int& number : numbers) number += min;
    return numbers;
}

std::vector<int> Utils::GetRandomList(int begin, int end) {
    std::vector<int> numbers;
    for (int64_t number = begin; number <= end; ++number) numbers.push_back(static_cast<int>(number));
    Random::Instance().Shuffle(numbers);
    return numbers;
}

std::vector<std::string> Util::DecodeStructString(std::string_view text) {
    std::vector<std::string> texts;
    if (text.empty()) return texts;
    for (std::string_view each : Split(text, '\1')) texts.emplace_back(each);
    return texts;
}

int Util::Float01MapToInteger(float value, int a, int b) {
    int low = std::min(a, b), high = std::max(a, b);
    return std::min(low + static_cast<int>(std::ceil(static_cast<float>(high - low) * value)), high);
}

// ---- Texts and times

std::string CommonUtils::FirstCharToUpper(std::string text) {
    if (!text.empty() && text[0] >= 'a' && text[0] <= 'z') text[0] = static_cast<char>(text[0] - 'a' + 'A');
    return text;
}

std::string Utils::FormatSize(float bytes) {
    constexpr float kilobyte = 1024, megabyte = 1024 * kilobyte;
    if (bytes <= 0) return "0K";
    if (bytes >= megabyte) return Format("{0:F1}M", bytes / megabyte);
    return Format("{0:F1}K", std::max(bytes / kilobyte, 0.1f));
}

std::string Utils::GetMD5Hash(std::string_view text) {
    std::string hash = Md5Of(text);
    for (char& digit : hash)
        if (digit >= 'a') digit = static_cast<char>(digit - 'a' + 'A');
    return hash;
}

std::string Utils::ConvertJsonString(std::string_view json) {
    std::optional<JsonDocument> document = JsonDocument::Parse(json);
    if (!document) return std::string(json);
    std::string out, compact = document->Root().Write();
    size_t depth = 0;
    bool quoted = false;
    auto breakLine = [&] { out += "\n" + std::string(4 * depth, ' '); };
    for (size_t i = 0; i < compact.size(); ++i) {
        char c = compact[i];
        if (quoted) {
            out += c;
            if (c == '\\') out += compact[++i];
            quoted = c != '"';
            continue;
        }
        bool empty = i > 0 && (compact[i - 1] == '{' || compact[i - 1] == '[');
        if (c == '}' || c == ']') {
            --depth;
            if (!empty) breakLine();
        } else if (empty) {
            breakLine();
        }
        out += c;
        quoted = c == '"';
        if (c == '{' || c == '[') ++depth;
        if (c == ',') breakLine();
        if (c == ':') out += ' ';
    }
    return out;
}

// Control, formatting, private-use and unassigned characters.
static constexpr Utils::CharacterRange invisible[] = {
    {0, 0x1f}, {0x7f, 0x9f}, {0xad, 0xad}, {0x600, 0x605}, {0x61c, 0x61c}, {0x6dd, 0x6dd}, {0x70f, 0x70f}, {0x180e, 0x180e},
    {0x200b, 0x200f}, {0x202a, 0x202e}, {0x2060, 0x206f}, {0xe000, 0xf8ff}, {0xfeff, 0xfeff}, {0xfff0, 0xfffb}, {0xe0000, 0x10ffff}};
static constexpr Utils::CharacterRange emoji[] = {{0x200d, 0x200d}, {0x2600, 0x27bf}, {0xfe0f, 0xfe0f}, {0x1f000, 0x1faff}};

std::string Utils::RemoveEmoji(std::string_view text, std::span<const CharacterRange> which) {
    std::string out;
    for (size_t at = 0; at < text.size();) {
        char32_t character = NextCharacter(text, at);
        bool removed = std::ranges::any_of(which, [&](auto& range) { return character >= range.first && character <= range.last; });
        if (!removed) AppendCharacter(out, character);
    }
    return out;
}

std::string Utils::Validate(std::string_view text) { return RemoveEmoji(text, invisible); }

std::string Utils::ValidateEx(std::string_view text) { return RemoveEmoji(text, emoji); }

std::string Utils::GetDateString() {
    return CommonUtils::ConvertToLocalTime(CommonUtils::GetTimeStamp()).Text("MM/dd/yyyy HH:mm:ss");
}

std::string TimeSpanExtensions::GetTimeStringBy_DHMS(int64_t seconds) {
    int64_t all = std::max<int64_t>(seconds, 0);
    return Format("{0}D:{1:D2}:{2:D2}:{3:D2}", all / 86'400, all / 3600 % 24, all / 60 % 60, all % 60);
}

Routine CommonUtils::IntervalWork(float duration, std::function<void(float)> updateAction, std::function<void()> endAction, float delay) {
    if (delay > 0) co_await Seconds(delay);
    double start = Clock::Instance().Time();
    for (float progress = 0; progress < 1; co_await NextFrame()) {
        progress = std::min(static_cast<float>((Clock::Instance().Time() - start) / std::max(duration, 0.001f)), 1.0f);
        updateAction(progress);
    }
    if (endAction) endAction();
}

// ---- Coins

std::string CommonUtils::GetCurWorldCoinName() { return "coin_" + std::to_string(ClientMgr::Instance().CurrWorldId()); }
std::string CommonUtils::GetWorldCoinImage(int worldId) { return GetRewardImage(200 + worldId); }
std::string CommonUtils::GetMaxWorldCoinImage() { return GetRewardImage(GetMaxWorldCoin()); }

// ---- Videos

void CommonUtils::ResetRewardedVideoCD(RewardedVideoPositionEnum place) {
    std::string key = std::to_string(static_cast<int>(place));
    if (PlayerSave().AdVideoWatchTime.Contains(key)) PlayerSave().AdVideoWatchTime.Set(key, 0);
}

// ---- The device

// A part of the version number in the system's description; on Android that of the API level, not of the release.
static int SystemVersion(size_t part) {
    std::string_view text = Device::Instance().system;
    if (size_t level = text.find("API-"); level != text.npos) text.remove_prefix(level);
    text.remove_prefix(std::min(text.find_first_of("0123456789"), text.size()));
    text = text.substr(0, text.find_first_not_of("0123456789."));
    std::vector<std::string_view> parts = Split(text, '.');
    return part < parts.size() ? CommonUtils::StringToInt(parts[part]) : 0;
}

int Utils::s_mainOSVersion() { return SystemVersion(0); }
int Utils::s_secondaryOSVersion() { return SystemVersion(1); }

void Utils::GetADIDByPlatformAsync(std::function<void(const std::string&)> answer) {
    AdvertisingId::Instance().Request(std::move(answer));
}
