#pragma once

#include "game/features/ads/popups/pay_or_video_popup_controller.h"

namespace Zelkin {

/// The globals and text keys of the two offers.
struct ReplayLevelPopupKey {
  static constexpr const char* replayLevelBombGoldCost = "replay_level_gold_cost";
  static constexpr const char* replayLevelBombTitle = "replay_popup_title";
  static constexpr const char* replayLevelBombTries = "replay_level_extra_tries";
  static constexpr const char* replayLevelTimeGoldCost = "replay_time_level_gold_cost";
  static constexpr const char* replayLevelTimeTitle = "replay_popup_time_title";
  static constexpr const char* replayLevelTimeExtraTime = "replay_time_level_extra_time";
};

/// Offers more tries or more time for a level that would be lost otherwise.
class ReplayLevelPayOrVideoPopupController final : public PayOrVideoPopupController {
 public:
  struct ReplayLevelConfig : Config {
    std::string ExtraTries;  // the number in the description
  };

  static void Describe(Engine::TypeBuilder<ReplayLevelPayOrVideoPopupController>& type);
  static void SpawnPopup(Veltrane::ScreenCreatedCallback onCreated) {
    Spawn("ReplayLevelPayOrVideoPopup", std::move(onCreated));
  }

  void Init(const ReplayLevelConfig& config);

 protected:
  void OnAwake() override;

 private:
  Engine::Ref<Engine::Button> _noButton;  // in the place of the video and of the close button
};

}  // namespace Zelkin
