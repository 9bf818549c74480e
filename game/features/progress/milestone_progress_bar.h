#pragma once

#include <vector>

#include "game/features/progress/counting_bar.h"

namespace Zelkin {

/// A bar whose goals lie wherever the designer put their markers; between two of them it fills evenly.
class MilestoneProgressBar final : public CountingBar {
 public:
  static void Describe(Engine::TypeBuilder<MilestoneProgressBar>& type) {
    type.Base<CountingBar>().Field("container", &MilestoneProgressBar::_container);
  }

  /// Goals ascend, and each has the local x of its marker; std::invalid_argument without goals or markers.
  void Init(int currentValue, std::vector<int> milestones, const std::vector<float>& milestoneVisualsPositions);
  /// Moves no further than the next goal.
  void SetValue(int newValue);
  int MaxValue() const { return _milestones.empty() ? 0 : _milestones.back(); }

  /// Both take the fills at the ends of the current segment.
  void UpdateValue(float minPercentage, float maxPercentage, float newValue);
  float Percentage(float min, float max) const;

 private:
  int Goal() const override { return MaxValue(); }
  void Step(float value) override;

  Engine::Ref<Engine::RectTransform> _container;
  std::vector<int> _milestones;
  std::vector<float> _milestoneFills;
  int _previousMilestoneValue = 0, _nextMilestoneValue = 0;
};

}  // namespace Zelkin
