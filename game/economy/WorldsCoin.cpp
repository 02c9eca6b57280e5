#include "game/economy/WorldsCoin.h"

#include "engine/draw/Image.h"
#include "engine/motion/Particles.h"
#include "game/economy/RewardUtils.h"

COMPONENT(WorldsCoin)

void WorldsCoin::OnEnabled() {
    std::string coin = CommonUtils::GetCurWorldCoinImage();
    if (coin.empty()) return;                        // the tables haven't been read yet
    if (Image* image = Owner().Get<Image>()) image->SetSprite(coin);
    if (Particles* particles = Owner().Get<Particles>()) particles->SetSprite(coin);
}
