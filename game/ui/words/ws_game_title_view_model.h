#pragma once

#include <string>

#include "engine/scene/scene_object.h"

namespace Veltrane {
class LocalizedTextMesh;
}

namespace Zelkin {

/// A level's title, which can fly in over the middle of the screen; the template "stacks/title".
class WSGameTitleViewModel final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<WSGameTitleViewModel>& type);

  /// The text is a key; one without a translation shows as itself.
  void SetTitle(const std::string& text);
  /// After the fly-in the title is back in its place, invisible until FadeIn. Without it, it calls back at once.
  void SetTitle(const std::string& text, bool isAnimate, Engine::Action callback);
  /// A text that is translated already.
  void SetTitleText(const std::string& text);
  /// The fly-in that ends with the title visible.
  void TransitionInWithoutFadeOut(Engine::Action callback);
  void TransitionOut();
  /// A time of 0 means the default fade, without the delay.
  void FadeIn(float animTime, float delay);

 private:
  Engine::Routine TransitionIn(bool endsVisible);

  Engine::Ref<Veltrane::LocalizedTextMesh> _title;
  float TITLE_FLY_DURATION = 0.2f;
  Engine::Action animationCallback;
};

}  // namespace Zelkin
