/*
 * Shows an unlocked background and, once claimed, puts it in place. Show activates the panel and
 * loads the picture; Claim starts the Close coroutine, which fades, swaps the background, waits,
 * tells the listeners and hides the panel.
 */
#include "game/screens/levelend/background_reward_controller.h"

#include "engine/ui/graphics/image.h"
#include "framework/assets/textures/texture_load_manager.h"
#include "game/features/themes/screens/theme_background_screen_controller.h"
#include "game/features/themes/unlocks.h"
#include "game/ui/timeline/timeline_extensions.h"

namespace Zelkin {

void BackgroundRewardController::Describe(Engine::TypeBuilder<BackgroundRewardController>& type) {
  type.Base<Component>()
      .Field("timeline", &BackgroundRewardController::_timeline)
      .Field("picture", &BackgroundRewardController::_picture)
      .Field("closed", &BackgroundRewardController::_closed)
      .Operation("Show", &BackgroundRewardController::Show)
      .Operation("Claim", &BackgroundRewardController::Claim);
}

void BackgroundRewardController::Show() {
  // Cleared on each showing, since Claim leaves it set.
  _isClaimClicked = false;
  Host().SetActive(true);
  TimelineExtensions::PlayGroup(*_timeline, "Background_Reward");
  Veltrane::TextureLoadManager::LoadTexture(Unlocks::ThemeProgress().ThemeConfigs[1]->Background_bundle, *_picture);
}

void BackgroundRewardController::Claim() {
  // The exchange returns the old value, so a second press cannot start a second Close.
  if (!std::exchange(_isClaimClicked, true)) StartCoroutine(Close());
}

Engine::Routine BackgroundRewardController::Close() {
  TimelineExtensions::End(*_timeline);
  TimelineExtensions::PlayGroup(*_timeline, "Fade_Background_Reward");
  const ThemeProgressModel progress = Unlocks::ThemeProgress();
  if (auto* background = ThemeBackgroundScreenController::Find()) background->ShowTheme(progress.ThemeConfigs[1].get());
  const auto& next = progress.ThemeConfigs[2];
  // The wait is 2 seconds if a further theme names a bundle, otherwise half a second.
  co_yield Engine::Routine::Seconds{next && !next->Background_bundle.empty() ? 2 : 0.5f};
  // Raised while the panel is still active; it is hidden only after this.
  _closed.Raise();
  Host().SetActive(false);
}

}  // namespace Zelkin
