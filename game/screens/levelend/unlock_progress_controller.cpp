/*
 * Shows how far the player is on the way to the next background or tile skin, and turns the bar to
 * the following one after a claim or an offer. Preload fetches the pictures, InitUI passes the
 * current figures to the shared Show, and ShowNext empties the bar with the figures of one level
 * further on. Entry 1 of a progress model is the unlock being approached, entry 2 its successor.
 */
#include "game/screens/levelend/unlock_progress_controller.h"

#include "engine/ui/graphics/image.h"
#include "framework/assets/textures/texture_load_manager.h"
#include "game/board/tiles/custom_tile.h"
#include "game/board/tiles/tile.h"
#include "game/features/themes/unlocks.h"
#include "game/model/config/key_constants.h"

namespace Zelkin {

namespace {

// Without a theme or a bundle name the image is left untouched; "forest" would load
// "forest_thumbnail".
void LoadThumbnail(const std::shared_ptr<ThemeConfig>& theme, Engine::Image& image) {
  if (theme && !theme->Background_bundle.empty())
    Veltrane::TextureLoadManager::LoadTexture(theme->Background_bundle + "_thumbnail", image);
}

}  // namespace

void UnlockProgressController::Show(const char* switchKey, const UnlockProgress& progress, std::string_view bundle,
                                    Engine::Action onComplete) {
  // Any one of these makes the bar pointless. A bundle of mere blanks is trimmed to nothing and
  // counts as none. Skip receives onComplete, so the caller's chain has its next step here too.
  if (!Unlocks::IsEnabled(switchKey) || Engine::Trim(bundle).empty() || progress.MaxProgress <= 0) {
    return Skip(onComplete);
  }
  // At 3 of 5 the count gets 3 and 5, and Fill gets the same pair together with the callback.
  ShowCount(progress.CurrentProgress, progress.MaxProgress);
  Fill(progress.CurrentProgress, progress.MaxProgress, std::move(onComplete));
}

void ThemeProgressController::Describe(Engine::TypeBuilder<ThemeProgressController>& type) {
  type.Base<UnlockProgressController>()
      .Field("thumbnail", &ThemeProgressController::_thumbnail)
      .Field("nextThumbnail", &ThemeProgressController::_nextThumbnail)
      .Operation("ShowNext", &ThemeProgressController::ShowNext);
}

void ThemeProgressController::Preload() {
  const ThemeProgressModel progress = Unlocks::ThemeProgress();
  LoadThumbnail(progress.ThemeConfigs[1], *_thumbnail);
  // Fetched early into the unseen image, so that ShowNext can take the sprite over without a load.
  LoadThumbnail(progress.ThemeConfigs[2], *_nextThumbnail);
}

void ThemeProgressController::InitUI(Engine::Action onComplete) {
  const ThemeProgressModel progress = Unlocks::ThemeProgress();
  const auto& next = progress.ThemeConfigs[1];
  // The bundle travels as a view, possibly of a temporary made in this expression, so Show may
  // read it only during the call.
  Show(KeyConstants::THEME_FEATURE_ENABLE, progress, next ? next->Background_bundle : "", std::move(onComplete));
}

void ThemeProgressController::ShowNext() {
  const auto next = Unlocks::ThemeProgress().ThemeConfigs[2];
  if (!next || next->Background_bundle.empty()) return Host().SetActive(false);
  // With 10 levels completed this asks for the figures at 11, where the next theme's count
  // applies.
  Empty(Unlocks::ThemeProgress(Unlocks::CompletedLevels() + 1).MaxProgress);
  // If the early load has not delivered a sprite, the thumbnail is loaded into the visible image
  // instead.
  if (!_nextThumbnail->Sprite) return LoadThumbnail(next, *_thumbnail);
  _thumbnail->Sprite = _nextThumbnail->Sprite;
  _thumbnail->SetEnabled(true);
}

void TileRewardProgressController::Describe(Engine::TypeBuilder<TileRewardProgressController>& type) {
  type.Base<UnlockProgressController>()
      .Field("tile", &TileRewardProgressController::_tile)
      .Operation("ShowNext", &TileRewardProgressController::ShowNext);
}

void TileRewardProgressController::InitUI(Engine::Action onComplete) {
  const TileProgressModel progress = Unlocks::TileProgress();
  const auto& next = progress.TileRewardConfigs[1];
  Show(KeyConstants::TILE_FEATURE_ENABLE, progress, next ? next->Tile_bundle_unselected : "", std::move(onComplete));
}

void TileRewardProgressController::ShowNext() {
  const int steps = Unlocks::TileProgress(Unlocks::CompletedLevels() + 1).MaxProgress;
  // Zero steps mean no further skin, and emptying the bar would then promise one.
  if (steps > 0) Empty(steps);
  Preview(2);
}

void TileRewardProgressController::Preview(std::size_t entry) const {
  // An empty entry keeps the tile's present look, so Preview(2) after the last skin changes
  // nothing.
  if (const auto skin = Unlocks::TileProgress().TileRewardConfigs[entry])
    _tile->InitForShowingCustomTile(std::make_shared<CustomTile>(skin), false);
}

}  // namespace Zelkin
