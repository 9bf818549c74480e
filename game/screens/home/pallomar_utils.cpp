/*
 * Holds stateless helpers of two kinds: some queue reward pictures for download, and others build
 * tweens that drive a label or a grid. The preloaders first find the upcoming reward, then let a
 * shared function check the feature's switch. The tweens take their start value from what the
 * widget holds at the time of the call.
 */
#include "game/screens/home/pallomar_utils.h"

#include <cmath>

#include "engine/ui/graphics/label.h"
#include "engine/ui/layout/layout_group.h"
#include "engine/ui/widgets/scroll_rect.h"
#include "framework/assets/downloads/bundle_preload_manager.h"
#include "framework/core/services/services.h"
#include "game/features/themes/unlocks.h"
#include "game/model/config/key_constants.h"
#include "game/model/words/word_search_utils.h"

namespace Zelkin::Pallomar {

using Engine::Tween, Veltrane::Services;

namespace {

// The switch is tested before the preloader is resolved, so a disabled feature touches no download
// service.
void PreloadIfEnabled(const char* switchKey, std::initializer_list<std::string> pictures) {
  if (!Unlocks::IsEnabled(switchKey)) return;
  auto* preloader = Services::Get().Resolve<Veltrane::BundlePreloadManager>();
  for (const std::string& picture : pictures) preloader->AddBundleToQueue(picture, "_png");
}

}  // namespace

void Utils::PreloadThemeImage() {
  // With 9 levels completed this asks for the progress at 10. Entry 1 can be null, and the check
  // must precede the list below, which dereferences it.
  const auto next = Unlocks::ThemeProgress(Unlocks::CompletedLevels() + 1).ThemeConfigs[1];
  if (!next) return;
  PreloadIfEnabled(KeyConstants::THEME_FEATURE_ENABLE,
                   {next->Background_bundle, next->Background_bundle + "_thumbnail"});
}

void Utils::PreloadTileRewardImage() {
  const auto next = Unlocks::TileProgress(Unlocks::CompletedLevels() + 1).TileRewardConfigs[1];
  if (!next) return;
  PreloadIfEnabled(KeyConstants::TILE_FEATURE_ENABLE,
                   {next->Tile_bundle_unselected, next->Tile_bundle_selected, next->Tile_bundle_hint});
}

float Utils::GetCanvasWidth() {
  return WordSearch::Utils::CalculateCanvasWidthBaseScreenHeight();
}

Tween Utils::DoCounter(Engine::Label& text, int targetValue, float time) {
  const auto start = Engine::ParseNumber<int>(Engine::Trim(text.Text()));
  if (!start) throw std::invalid_argument(Engine::Format("Cannot count from \"{0}\"", text.Text()));
  // Rounding down keeps a rising count from showing its target early: from 10 to 13, a value of
  // 12.9 still shows 12.
  const auto show = [&text](float value) { text.SetText(Engine::ToText(static_cast<int>(std::floor(value)))); };
  return Tween::Value(static_cast<float>(*start), static_cast<float>(targetValue), time, Engine::Tied(&text, show))
      .SetEase(Engine::Ease::Linear);
}

Tween Utils::ScrollUsingTopPadding(Engine::ScrollRect& scrollRect, int targetValue, float time) {
  auto* grid = scrollRect.Content() ? scrollRect.Content()->Host().GetComponent<Engine::GridLayout>() : nullptr;
  if (!grid) throw std::invalid_argument("The content of the scroll view has no grid");
  const auto pad = [grid](float top) {
    // The whole padding is read anew and written back, so only the top changes and the other three
    // sides keep their values.
    Engine::Padding padding = grid->Padding();
    padding.Top = static_cast<int>(std::lround(top));
    grid->SetPadding(padding);
  };
  return Tween::Value(static_cast<float>(grid->Padding().Top), static_cast<float>(targetValue), time,
                      Engine::Tied(grid, pad))
      .SetEase(Engine::Ease::Linear);
}

}  // namespace Zelkin::Pallomar
