#include "game/screens/levelend/unlock_progress_controller.h"

#include "engine/ui/graphics/label.h"
#include "game/features/themes/unlocks.h"
#include "game/model/config/key_constants.h"

namespace Zelkin {

void UnlockProgressController::Show(const char* switchKey, const UnlockProgress& progress, std::string_view bundle,
                                    Engine::Action onComplete) {
  if (!Unlocks::IsEnabled(switchKey) || Engine::Trim(bundle).empty() || progress.MaxProgress <= 0) {
    return Skip(onComplete);
  }
  _progressText->SetText(Engine::Format("{0} / {1}", progress.CurrentProgress, progress.MaxProgress));
  Fill(progress.CurrentProgress, progress.MaxProgress, std::move(onComplete));
}

void ThemeProgressController::InitUI(Engine::Action onComplete) {
  const ThemeProgressModel progress = Unlocks::ThemeProgress();
  const auto& next = progress.ThemeConfigs[1];
  Show(KeyConstants::THEME_FEATURE_ENABLE, progress, next ? next->Background_bundle : "", std::move(onComplete));
}

void TileRewardProgressController::InitUI(Engine::Action onComplete) {
  const TileProgressModel progress = Unlocks::TileProgress();
  const auto& next = progress.TileRewardConfigs[1];
  Show(KeyConstants::TILE_FEATURE_ENABLE, progress, next ? next->Tile_bundle_unselected : "", std::move(onComplete));
}

}  // namespace Zelkin
