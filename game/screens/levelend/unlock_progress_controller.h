#pragma once

#include <string_view>

#include "game/features/progress/level_step_bar.h"

namespace Zelkin {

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
  static void Describe(Engine::TypeBuilder<ThemeProgressController>& type) { type.Base<UnlockProgressController>(); }
  void InitUI(Engine::Action onComplete) override;
};

class TileRewardProgressController final : public UnlockProgressController {
 public:
  static void Describe(Engine::TypeBuilder<TileRewardProgressController>& type) {
    type.Base<UnlockProgressController>();
  }
  void InitUI(Engine::Action onComplete) override;
};

}  // namespace Zelkin
