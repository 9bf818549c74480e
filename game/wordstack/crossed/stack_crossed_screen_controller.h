/*
 * Declares the crossed variant of the word stack screen, where the base runs the game and the two
 * overrides choose which progress and levels it uses.
 */
#pragma once

#include "game/wordstack/screen/ws_screen_controller_base.h"

namespace Zelkin {

/// The screen of STACKS_CROSSED; the template "Screens/StackCrossed/StackCrossedScreen".
class StackCrossedScreenController final : public WSScreenControllerBase {
 public:
  static void Describe(Engine::TypeBuilder<StackCrossedScreenController>& type) { type.Base<WSScreenControllerBase>(); }
  // The base receives the names of this mode's two tutorials.
  StackCrossedScreenController() : WSScreenControllerBase({"TutorialStackCrossedWord1", "TutorialStackCrossedWord2"}) {}

 private:
  PlayerStackModelProvider& PlayerData() const override;
  std::shared_ptr<const WSLevelModel> GetLevel(int level) const override;
};

}  // namespace Zelkin
