/*
 * Offers a new tile skin next to the equipped one and carries out the player's choice. Show
 * prepares the tiles, arrow and text and starts the timeline, whose signals call back to reveal
 * the arrow and to switch the popup off. Both buttons pass through Decide, so one choice is taken
 * per showing. Switching the popup off raises the closed event, which is how the level end can go
 * on.
 */
#include "game/screens/levelend/tile_reward_popup_controller.h"

#include "engine/motion/transform_tweens.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/label.h"
#include "engine/ui/motion/ui_tweens.h"
#include "framework/core/services/services.h"
#include "framework/platform/locale/text/localize_text_key.h"
#include "game/board/tiles/custom_tile.h"
#include "game/board/tiles/tile.h"
#include "game/features/progress/player_model_providers.h"
#include "game/features/themes/unlocks.h"
#include "game/model/config/game_data_proxy.h"
#include "game/model/player/game_model.h"
#include "game/model/tracking/tracking_manager.h"
#include "game/ui/timeline/timeline_extensions.h"

namespace Zelkin {

using Veltrane::LocalizeTextKey;
using Veltrane::Services;

namespace {
// Tiles with an index from 0 to 6 wear the old skin.
constexpr std::size_t kOldSkinTiles = 7;
constexpr float kPopupFade = 0.3f;
}  // namespace

void TileRewardPopupController::Describe(Engine::TypeBuilder<TileRewardPopupController>& type) {
  using Self = TileRewardPopupController;
  type.Base<Component>()
      .Field("arrow", &Self::arrow)
      .Field("timeline", &Self::_timeline)
      .Field("tileImages", &Self::tileImages)
      .Field("tryThisText", &Self::tryThisText)
      .Field("keyNewTile", &Self::keyNewTile)
      .Field("keyTileTryThis", &Self::keyTileTryThis)
      .Field("closed", &Self::_closed)
      .Operation("Show", &Self::Show)
      .Operation("OnClickGetIt", &Self::OnClickGetIt)
      .Operation("OnClickSkip", &Self::OnClickSkip)
      .Operation("ShowArrow", &Self::ShowArrow)
      .Operation("ChangeTileImage", &Self::ChangeTileImage);
}

// Resets what an earlier showing left behind before the timeline starts again.
void TileRewardPopupController::Show() {
  _clickedOnButton = false;
  LoadTileRewardImage();
  // The punch below loops without end, so a second Show would otherwise add another to it.
  Engine::TweensOf(&arrow->Transform()).Kill();
  Engine::PunchPosition(arrow->Transform(), {0, 40, 0}, 1, {.Vibrato = 1}).SetEase(Engine::Ease::Linear).SetLoops(-1);
  // Fully transparent: the arrow already moves but stays unseen until ShowArrow fades it in.
  arrow->Color = {1, 1, 1, 0};
  tryThisText->SetText(LocalizeTextKey(keyTileTryThis).Localize());
  Host().SetActive(true);
  TimelineExtensions::PlayGroup(*_timeline, "FadeIn_Tile_Rewards");
}

void TileRewardPopupController::LoadTileRewardImage() {
  const std::string& equipped = Services::Get().Resolve<GameDataProxy>()->Model()->EquipTile.TileId;
  const std::shared_ptr<const TileConfig> old =
      Services::Get().Resolve<TileCollectionConfigProvider>()->GetTileById(equipped, false);
  // Kept in a member because OnClickGetIt reports the id of the skin that was offered here.
  _tileConfigNew = Unlocks::TileProgress().TileRewardConfigs[1];
  for (std::size_t index = 0; index < tileImages.size(); ++index) {
    // Index 6 still gets the old skin, index 7 is the first with the new one.
    const auto skin = std::make_shared<CustomTile>(index < kOldSkinTiles ? old : _tileConfigNew);
    tileImages[index]->InitForShowingCustomTile(skin, false);
  }
}

void TileRewardPopupController::ShowArrow() {
  Engine::FadeTo(*arrow, 1, kPopupFade);
}

// Gate for both buttons. The first click sets the flag, plays the given group and gets true; later
// ones get false and change nothing.
bool TileRewardPopupController::Decide(const char* group) {
  if (std::exchange(_clickedOnButton, true)) return false;
  TimelineExtensions::End(*_timeline);  // a quick click must not leave it half faded in
  TimelineExtensions::PlayGroup(*_timeline, group);
  return true;
}

void TileRewardPopupController::OnClickGetIt() {
  if (!Decide("ClaimIt_Tile_Reward")) return;
  Services::Get().Resolve<PlayerWordStackModelProvider>()->UpdateTile();
  // Without an offered skin there is no id to report, yet the rest of the claim still runs.
  if (_tileConfigNew) Services::Get().Resolve<TrackingManager>()->TileChanged(_tileConfigNew->Id);
  // The text is swapped between the two fades, while it is invisible: 0.3 seconds out, then 0.3
  // seconds in.
  Engine::Sequence()
      .Append(Engine::FadeTo(*tryThisText, 0, kPopupFade))
      .Call(Engine::Tied(this, [this] { tryThisText->SetText(LocalizeTextKey(keyNewTile).Localize()); }))
      .Append(Engine::FadeTo(*tryThisText, 1, kPopupFade));
}

void TileRewardPopupController::OnClickSkip() {
  // The result is not needed, as skipping changes nothing but the timeline.
  Decide("Lose_It");
}

void TileRewardPopupController::OnDisable() {
  // OnDisable also comes when a parent is switched off. Only the popup's own switch, as in
  // ChangeTileImage, counts as closing.
  if (Host().IsActiveSelf()) return;  // the whole level end is going
  Engine::TweensOf(&arrow->Transform()).Kill();
  _closed.Raise();
}

}  // namespace Zelkin
