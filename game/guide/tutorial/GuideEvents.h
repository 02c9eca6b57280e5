// What analytics hears of the guides outside levels.
#pragma once

enum class GuideStepEnum;

namespace GuideEvents {

void ReportShown(GuideStepEnum step, int subStep);
void ReportDone(GuideStepEnum step, int subStep);            // the player did it

}  // namespace GuideEvents
