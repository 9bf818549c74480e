#pragma once

#include "engine/scene/component.h"
#include "game/features/milestones/feature_milestones_manager.h"

namespace Engine {
class TweenAnimation;
}

namespace Zelkin {

class DownloadableUiAssetController;
class MilestoneProgressBar;
class UiAssetController;

/// The marker of a milestone on the bar.
class FeatureMilestoneObjectController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<FeatureMilestoneObjectController>& type);

  Milestone Data;

  void Init(Milestone data, bool alreadyReceived);
  /// Its check mark pops up.
  void Complete();

 private:
  Engine::Ref<UiAssetController> _container;
  Engine::Ref<DownloadableUiAssetController> _icon;
  Engine::Ref<Engine::TweenAnimation> _completionCircle;
};

/// A track of milestones as a bar with a marker for each: `"use": "milestones/bar"`. The configuration places
/// segments and markers in the bar's rectangle.
class FeatureMilestonesBarController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<FeatureMilestonesBarController>& type);

  /// Builds the bar anew, filled to the track's points.
  void Init(FeatureMilestonesManager& milestonesManager);
  /// Fills it in a second. With a milestone, its marker is completed too.
  void PlayTo(int points, Engine::Action onFinish, const Milestone& data = nullptr);
  bool IsFilling() const;
  void AnimateMilestone(const Milestone& data);
  FeatureMilestoneStorageData& MilestoneStorageData() const { return _milestonesManager->MilestoneStorageData; }

 private:
  void Clear();

  Engine::Ref<UiAssetController> _backgroundBarObject;
  Engine::Ref<FeatureMilestoneObjectController> _featureMilestoneObject;
  Engine::Ref<MilestoneProgressBar> _progressBar;

  std::vector<Engine::Ref<UiAssetController>> _backgroundObjectsList;
  std::vector<Engine::Ref<FeatureMilestoneObjectController>> _featureMilestoneObjectList;
  Engine::Ref<FeatureMilestonesManager> _milestonesManager;
};

}  // namespace Zelkin
