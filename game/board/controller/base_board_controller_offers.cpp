/*
 * Offers the player a way to go on for gold or a video, and turns the decision into one of two
 * callbacks. The time and bomb offers differ only in their config keys and in the check for a
 * level that wins by itself; both end in ShowPayOrWatchVideoPopup, which holds back the timed
 * hints while the popup is open.
 */
#include "engine/sound/sounds.h"
#include "game/board/controller/base_board_controller.h"
#include "game/board/hints/timed_hint_manager.h"
#include "game/board/replay/replay_level_pay_or_video_popup_controller.h"
#include "game/model/config/game_config.h"
#include "game/model/config/key_constants.h"
#include "game/ui/feedback/audio_ids.h"

namespace Zelkin {

void BaseBoardController::ShowReplayTimePopup(Engine::Action noPressed, Engine::Action yesPressed) {
  using Key = ReplayLevelPopupKey;
  // More time is of no use once all letters are shown or on their way, so no popup appears and
  // neither callback runs.
  if (WinsByItself()) return;
  ShowPayOrWatchVideoPopup(std::move(noPressed), std::move(yesPressed), Key::replayLevelTimeGoldCost,
                           Key::replayLevelTimeTitle, Key::replayLevelTimeExtraTime, AdsSource::Unknown, "");
}

void BaseBoardController::ShowReplayBombPopup(Engine::Action noPressed, Engine::Action yesPressed) {
  using Key = ReplayLevelPopupKey;
  ShowPayOrWatchVideoPopup(std::move(noPressed), std::move(yesPressed), Key::replayLevelBombGoldCost,
                           Key::replayLevelBombTitle, Key::replayLevelBombTries, AdsSource::Unknown, "");
}

void BaseBoardController::ShowPayOrWatchVideoPopup(Engine::Action noPressed, Engine::Action yesPressed,
                                                   const char* goldCostKey, const char* titleKey,
                                                   const char* extraTriesKey, AdsSource adsSource,
                                                   std::string trackingSubcategory) {
  using Popup = ReplayLevelPayOrVideoPopupController;
  Popup::ReplayLevelConfig offer;
  // The gold cost is read as a number because it is charged, the extra tries as text.
  offer.ResourceCost = {KeyConstants::GOLD, GameConfig().GetGlobal(goldCostKey).ToLong()};
  offer.TitleTid = offer.DescriptionTid = titleKey;
  offer.ExtraTries = GameConfig().GetGlobal(extraTriesKey).ToString();
  offer.AdsSource = adsSource;
  offer.TrackSubcategory = std::move(trackingSubcategory);
  // The free hints wait meanwhile, or they could win the level behind the offer. Each level has its own.
  TimedHintManager* hints = _timedHintManager.get();
  hints->UnscheduleUpdate();
  // Bound to the hint manager rather than to the board, since that is the object the callback
  // uses. Only a decision other than Close schedules the hints again; after Close they stay off,
  // as the player has declined to go on.
  offer.DecisionCallback = Engine::Tied(hints, [hints, noPressed, yesPressed](Popup::Decision decision) {
    if (decision != Popup::Decision::PayResource) Engine::Sounds::Get().Play(AudioIds::kSfxStingerGameLost);
    if (decision == Popup::Decision::Close) return noPressed();
    hints->ScheduleUpdate();
    yesPressed();
  });
  // The offer is captured by value, so the popup does not depend on the locals of this call.
  Popup::SpawnPopup([offer](Veltrane::UIScreen& screen) { screen.Host().Need<Popup>().Init(offer); });
}

}  // namespace Zelkin
