// Analytics events of the guides outside levels.
#pragma once

enum class GuideStepEnum;

namespace GuideEvents {

void ReportShown(GuideStepEnum step, int subStep);
void ReportDone(GuideStepEnum step, int subStep);            // when the player has done what the step asks for

}  // namespace GuideEvents
