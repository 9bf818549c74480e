#pragma once

#include <string_view>

#include "game/features/progress/level_step_bar.h"

namespace Engine {
class Image;
}

namespace Zelkin {

class Tile;
struct UnlockProgress;

/// The way to the next background or skin. It applies while its feature is on and the next row names a picture.
class UnlockProgressController : public LevelStepBar {
 public:
  static void Describe(Engine::TypeBuilder<UnlockProgressController>& type) { type.Base<LevelStepBar>(); }

 protected:
  void Show(const char* switchKey, const UnlockProgress& progress, std::string_view bundle, Engine::Action onComplete);
};

class ThemeProgressController final : public UnlockProgressController {
 public:
  static void Describe(Engine::TypeBuilder<ThemeProgressController>& type);
  void Preload() override;
  void InitUI(Engine::Action onComplete) override;
  /// After the claim. The bar of the last background goes.
  void ShowNext();

 private:
  Engine::Ref<Engine::Image> _thumbnail, _nextThumbnail;  // the second one is never seen
};

class TileRewardProgressController final : public UnlockProgressController {
 public:
  static void Describe(Engine::TypeBuilder<TileRewardProgressController>& type);
  void Preload() override { Preview(1); }
  void InitUI(Engine::Action onComplete) override;
  /// After the offer. The bar of the last skin stays full.
  void ShowNext();

 private:
  void Preview(std::size_t entry) const;

  Engine::Ref<Tile> _tile;
};

}  // namespace Zelkin
