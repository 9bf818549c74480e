#pragma once

#include <string>
#include <vector>

#include "engine/frame/loop.h"
#include "engine/scene/scene_object.h"

namespace Zelkin {

/// What the boards ask of the tutorial overlay: they switch its object off and on, and name the word to spell.
class TutorialOverlay : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<TutorialOverlay>& type) { type.Base<Component>(); }
  /// The live one, even while it is switched off; null without a tutorial.
  static TutorialOverlay* Current() { return Slot().Get(); }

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
