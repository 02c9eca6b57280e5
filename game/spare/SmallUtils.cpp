#include "game/spare/SmallUtils.h"

#include "engine/core/Device.h"
#include "engine/core/Log.h"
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

// The parts of the version that the system's description names; on Android that of its interface, not of what users buy.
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
