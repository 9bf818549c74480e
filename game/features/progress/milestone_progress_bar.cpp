/*
 * Splits one bar into segments that end at the milestones' markers, and fills each in proportion
 * to the values it spans. Milestones must ascend, since Step stops its search at the first one not
 * reached.
 */
#include "game/features/progress/milestone_progress_bar.h"

#include <algorithm>

namespace Zelkin {

void MilestoneProgressBar::Init(int currentValue, std::vector<int> milestones,
                                const std::vector<float>& milestoneVisualsPositions) {
  if (milestones.empty() || milestoneVisualsPositions.size() < milestones.size()) {
    throw std::invalid_argument("A milestone bar needs at least one goal, and a marker for each");
  }
  _milestones = std::move(milestones);
  // Set ahead of SetValue because Step picks the segment from CurrentValue, not from its argument.
  CurrentValue = static_cast<float>(currentValue);
  _milestoneFills.clear();
  const float width = _container->Width();
  for (const float x : milestoneVisualsPositions) {
    // Turns a marker's position into a share of the width: 200 wide with a pivot of 0.5, x = 50
    // gives 0.75.
    _milestoneFills.push_back(std::clamp((width - _container->Pivot().X * width + x) / width, 0.0f, 1.0f));
  }
  SetValue(currentValue);
  ApplyTextVisibility();
}

void MilestoneProgressBar::SetValue(int newValue) {
  StopAnimation();
  Step(static_cast<float>(newValue));
}

void MilestoneProgressBar::Step(float value) {
  if (_milestones.empty()) return;
  std::size_t next = 0;
  while (next + 1 < _milestones.size() && CurrentValue >= static_cast<float>(_milestones[next])) ++next;
  _previousMilestoneValue = next == 0 ? 0 : _milestones[next - 1];
  _nextMilestoneValue = _milestones[next];
  UpdateValue(next == 0 ? 0 : _milestoneFills[next - 1], _milestoneFills[next], value);
}

void MilestoneProgressBar::UpdateValue(float minPercentage, float maxPercentage, float newValue) {
  // A step ends at the segment's milestone at the latest; the next call finds it reached and moves
  // on to the following segment.
  CurrentValue = std::min(newValue, static_cast<float>(_nextMilestoneValue));
  Show(CurrentValue, Percentage(minPercentage, maxPercentage));
}

float MilestoneProgressBar::Percentage(float min, float max) const {
  const auto span = static_cast<float>(_nextMilestoneValue - _previousMilestoneValue);
  // 15 between milestones 10 and 20 with fills 0.25 and 0.75 gives 0.5. A span of 0, as with a
  // first milestone of 0, counts as filled.
  return span == 0 ? max : min + (max - min) * (CurrentValue - static_cast<float>(_previousMilestoneValue)) / span;
}

}  // namespace Zelkin
