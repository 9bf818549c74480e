#pragma once

#include <string>
#include <vector>

#include "engine/frame/loop.h"
#include "engine/scene/scene_object.h"

namespace Veltrane {
class UIScreen;
}

namespace Zelkin {

/// What the boards ask of the tutorial overlay.
class TutorialOverlay : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<TutorialOverlay>& type) { type.Base<Component>(); }
  /// The live one, even while it is switched off; null without a tutorial.
  static TutorialOverlay* Current() { return Slot().Get(); }

  /// Those that the tutorial has opened. It goes on there.
  std::vector<Engine::Ref<Veltrane::UIScreen>> OpenedScreens;

  /// It goes gently, and takes no touches from the start of that. Its object stays on: only a screen that covers the
  /// tutorial's switches it off.
  virtual void SetShown(bool isShown) = 0;
  /// Names the word to spell.
  virtual void SetParamsToText(const std::vector<std::string>& listParams, const std::string& key) = 0;

 protected:
  static void SetCurrent(TutorialOverlay* overlay) { Slot() = overlay; }

 private:
  struct State : Engine::Object {
    Engine::Ref<TutorialOverlay> Overlay;
  };
  static Engine::Ref<TutorialOverlay>& Slot() { return Engine::Loop::Current().Part<State>().Overlay; }
};

}  // namespace Zelkin
