// How well different people play. Measurements choose one by PLAYER=average.
#pragma once

#include "game/level/customers/RobotController.h"

#include <algorithm>
#include <cstdlib>
#include <stdexcept>
#include <string>

inline std::string Setting(const char* name, const char* fallback) {
    const char* value = std::getenv(name);
    return value ? value : fallback;
}

inline void ApplySkill(RobotController& player) {
    struct Skill {
        const char* name;
        float delay, missShare, wrongTapShare, forgottenShare, lateNoticeShare;
    };
    static constexpr Skill skills[] = {{"robot", 0.2f, 0, 0, 0, 0},
                                       {"good", 0.4f, 0.02f, 0.02f, 0.1f, 0.01f},
                                       {"average", 0.7f, 0.02f, 0.02f, 0.3f, 0.03f},
                                       {"slow", 1.2f, 0.03f, 0.035f, 0.5f, 0.04f}};
    const Skill* who = std::ranges::find(skills, Setting("PLAYER", "robot"), &Skill::name);
    if (who == std::end(skills)) throw std::invalid_argument("PLAYER is robot, good, average or slow");
    player.ThinkDelay = who->delay;
    player.MissShare = who->missShare;
    player.WrongTapShare = who->wrongTapShare;
    player.ForgottenShare = who->forgottenShare;
    player.LateNoticeShare = who->lateNoticeShare;
}
