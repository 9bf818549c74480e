/*
 * Builds a milestone track on screen by copying two hidden templates, a background segment and a
 * marker, once for each milestone. Init must run before the other calls, as it stores the manager
 * and gives the progress bar its goals and marker positions. Claimed state is read from the
 * manager's storage while building; later a marker changes through AnimateMilestone, either
 * directly or by way of PlayTo.
 */
#include "game/features/milestones/feature_milestones_bar_controller.h"

#include "engine/motion/animation/tween_animation.h"
#include "engine/scene/scene_object.h"
#include "game/features/progress/milestone_progress_bar.h"
#include "game/ui/assets/ui_asset_controller.h"

namespace Zelkin {
namespace {

// Clear switches the templates off, so a copy has to be activated by itself. It goes under the
// template's own parent.
template <class Part>
Part& CopyBeside(const Part& hiddenTemplate) {
  Part& copy = Engine::Instantiate(hiddenTemplate, hiddenTemplate.Transform().Parent());
  copy.Host().SetActive(true);
  return copy;
}

}  // namespace

void FeatureMilestoneObjectController::Describe(Engine::TypeBuilder<FeatureMilestoneObjectController>& type) {
  type.Base<Engine::Component>()
      .Field("container", &FeatureMilestoneObjectController::_container)
      .Field("icon", &FeatureMilestoneObjectController::_icon)
      .Field("completionCircle", &FeatureMilestoneObjectController::_completionCircle);
}

void FeatureMilestoneObjectController::Init(Milestone data, bool alreadyReceived) {
  Data = std::move(data);
  _container->Init(Data->CompletedUI);
  _icon->Init(Data->Icon);
  // A received milestone shows its check mark at rest: object on, animation off, scale back at 1.
  // For an open one the object is hidden, with the animation enabled for Complete.
  _completionCircle->SetEnabled(!alreadyReceived);
  _completionCircle->Host().SetActive(alreadyReceived);
  _completionCircle->Transform().SetLocalScale({1, 1, 1});
}

void FeatureMilestoneObjectController::Complete() {
  // The object has to be active before its animation is restarted.
  _completionCircle->Host().SetActive(true);
  _completionCircle->SetEnabled(true);
  _completionCircle->Restart();
}

void FeatureMilestonesBarController::Describe(Engine::TypeBuilder<FeatureMilestonesBarController>& type) {
  type.Base<Engine::Component>()
      .Field("backgroundBarObject", &FeatureMilestonesBarController::_backgroundBarObject)
      .Field("featureMilestoneObject", &FeatureMilestonesBarController::_featureMilestoneObject)
      .Field("progressBar", &FeatureMilestonesBarController::_progressBar);
}

void FeatureMilestonesBarController::Init(FeatureMilestonesManager& milestonesManager) {
  _milestonesManager = &milestonesManager;
  // Removes the copies of an earlier Init, so that the bar can be built again for another track.
  Clear();

  std::vector<int> goals;
  std::vector<float> positions;
  for (const Milestone& milestone : milestonesManager.Milestones) {
    UiAssetController& segment = CopyBeside(*_backgroundBarObject);
    segment.Init(milestone->BackgroundUI);
    _backgroundObjectsList.emplace_back(&segment);

    FeatureMilestoneObjectController& marker = CopyBeside(*_featureMilestoneObject);
    // Storage holds one claimed goal, and it covers every goal up to it: with 20 claimed, the
    // markers at 10 and 20 are received and the one at 30 is open.
    marker.Init(milestone, MilestoneStorageData().MilestoneGoalClaimed >= milestone->Goal);
    _featureMilestoneObjectList.emplace_back(&marker);

    goals.push_back(milestone->Goal);
    // Goals and positions are filled in step, so that an index means the same milestone in both.
    positions.push_back(marker.Transform().LocalPosition().X);
  }
  if (!goals.empty()) _progressBar->Init(milestonesManager.MilestonePoints(), std::move(goals), positions);
}

void FeatureMilestonesBarController::Clear() {
  // The exchange empties the member list before its objects are destroyed, so the list never holds
  // destroyed copies.
  for (const auto& segment : std::exchange(_backgroundObjectsList, {})) Engine::DestroyNow(&segment->Host());
  for (const auto& marker : std::exchange(_featureMilestoneObjectList, {})) Engine::DestroyNow(&marker->Host());
  _backgroundBarObject->Host().SetActive(false);
  _featureMilestoneObject->Host().SetActive(false);
}

void FeatureMilestonesBarController::PlayTo(int points, Engine::Action onFinish, const Milestone& data) {
  if (data) AnimateMilestone(data);  // first: the bar may call back at once
  // An empty track never set up the progress bar, so the callback is run straight away and the
  // caller is not left waiting.
  if (_featureMilestoneObjectList.empty()) return onFinish();
  _progressBar->SetValueAnimated(points, std::move(onFinish), 1);
}

bool FeatureMilestonesBarController::IsFilling() const {
  return _progressBar->IsAnimating();
}

void FeatureMilestonesBarController::AnimateMilestone(const Milestone& data) {
  for (const auto& marker : _featureMilestoneObjectList) {
    // Compared by id, so any milestone object with the same id will do. An id that is not on the
    // bar changes nothing.
    if (marker->Data->Id == data->Id) marker->Complete();
  }
}

}  // namespace Zelkin
