#include "game/net/APIManager.h"

#include "engine/core/Clock.h"

bool APIManager::HasNetwork() const { return false; }

int64_t APIManager::GetServerTime() const { return Clock::Instance().UtcNow(); }

void APIManager::SendMessage(const Message&, std::function<void(const Message&)>,
                             std::function<void(ErrorCode, const std::string&, const Message*)> onError) {
    Run([onError = std::move(onError)]() -> Routine {
        co_await NextFrame();
        onError(ErrorCode::NetworkError, "no network", nullptr);
    });
}
