#pragma once

#include <optional>
#include <string>

#include "engine/motion/tween.h"
#include "engine/scene/scene_object.h"

namespace Veltrane {
class LocalizedTextMesh;
}

namespace Zelkin {

/// A level's title, which can fly in over the middle of the screen; the template "stacks/title". A level waits for its
/// flight, so that goes on while the title is hidden. A new title or TransitionOut ends it.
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
  struct Place {
    Engine::Vec2 AnchorMin, AnchorMax, Size, Position;
  };

  void StartFlight(bool endsVisible);
  Engine::Routine TransitionIn(bool endsVisible);
  void EndFlight();
  void PutBack();

  Engine::Ref<Veltrane::LocalizedTextMesh> _title;
  float TITLE_FLY_DURATION = 0.2f;
  Engine::Action animationCallback;
  Engine::Routine _flight;
  Engine::Tween _leaving;
  std::optional<Place> _place;  // of the label, which flies now
};

}  // namespace Zelkin
