#pragma once

#include <string>
#include <vector>

#include "engine/frame/routine.h"
#include "engine/scene/component.h"

namespace Veltrane {
class UIScreen;
}

namespace Zelkin {

/// The ways on from the screens of word search and the word stacks.
struct ListModeScreen {
  /// After a win: hides the screen under a level end, whose play button shows it again.
  static Engine::Routine ShowLevelEndScreen(Engine::Ref<const Engine::Component> screen,
                                            Engine::Ref<Veltrane::UIScreen> levelEnd, std::vector<std::string> words);
  /// For a level that is not there. The popup's button leads home.
  static void ShowComingSoon();
};

}  // namespace Zelkin
