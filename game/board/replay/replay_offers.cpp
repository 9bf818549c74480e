/*
 * Builds the offer that can save a level from being lost, and opens its popup. The time and bomb
 * variants differ only in the keys for price, text and extra amount; the shared method looks up
 * the numbers in the game's globals. Timed hints stop before the popup is requested, and the
 * decision callback restarts them unless the player closes the offer.
 */
#include "game/board/replay/replay_offers.h"

#include "engine/sound/sounds.h"
#include "game/board/hints/timed_hint_manager.h"
#include "game/board/replay/replay_level_pay_or_video_popup_controller.h"
#include "game/model/config/game_config.h"
#include "game/model/config/key_constants.h"
#include "game/ui/feedback/audio_ids.h"

namespace Zelkin {

void ReplayOffers::ShowReplayTimePopup(Engine::Action noPressed, Engine::Action yesPressed) {
  using Key = ReplayLevelPopupKey;
  ShowPayOrWatchVideoPopup(std::move(noPressed), std::move(yesPressed), Key::replayLevelTimeGoldCost,
                           Key::replayLevelTimeTitle, Key::replayLevelTimeExtraTime, AdsSource::Unknown, "");
}

void ReplayOffers::ShowReplayBombPopup(Engine::Action noPressed, Engine::Action yesPressed) {
  using Key = ReplayLevelPopupKey;
  ShowPayOrWatchVideoPopup(std::move(noPressed), std::move(yesPressed), Key::replayLevelBombGoldCost,
                           Key::replayLevelBombTitle, Key::replayLevelBombTries, AdsSource::Unknown, "");
}

void ReplayOffers::ShowPayOrWatchVideoPopup(Engine::Action noPressed, Engine::Action yesPressed,
                                            const char* goldCostKey, const char* titleKey, const char* extraTriesKey,
                                            AdsSource adsSource, std::string trackingSubcategory) {
  using Popup = ReplayLevelPayOrVideoPopupController;
  Popup::ReplayLevelConfig offer;
  offer.ResourceCost = {KeyConstants::GOLD, _config.GetGlobal(goldCostKey).ToLong()};
  offer.TitleTid = offer.DescriptionTid = titleKey;
  offer.ExtraTries = _config.GetGlobal(extraTriesKey).ToString();
  offer.AdsSource = adsSource;
  offer.TrackSubcategory = std::move(trackingSubcategory);
  // Both actions are captured by copy, since the decision comes long after this call has returned.
  offer.DecisionCallback = Engine::Tied(this, [this, noPressed, yesPressed](Popup::Decision decision) {
    if (decision != Popup::Decision::PayResource) Engine::Sounds::Get().Play(AudioIds::kSfxStingerGameLost);
    // Closing leaves the hints stopped; any other decision restarts them before play goes on.
    if (decision == Popup::Decision::Close) return noPressed();
    _timedHints->ScheduleUpdate();
    yesPressed();
  });
  // The popup is filled in a callback, so the hints stop here, before any wait for it.
  _timedHints->UnscheduleUpdate();
  Popup::SpawnPopup([offer](Veltrane::UIScreen& screen) { screen.Host().Need<Popup>().Init(offer); });
}

}  // namespace Zelkin
