#pragma once

#include <string>

#include "engine/motion/tween.h"
#include "engine/ui/layout/ui_component.h"

namespace Engine {
class Image;
class Label;
}  // namespace Engine

namespace Zelkin {

class PulseButtonEffect;

/// One letter on the wheel.
class LetterBox final : public Engine::UiComponent {
 public:
  static void Describe(Engine::TypeBuilder<LetterBox>& type);
  struct Colors {
    Engine::Color NormalText, SelectedText, SelectionMark;
  };

  const std::string& Text() const;
  void SetText(std::string text);
  void SetColors(const Colors& colors);
  /// The letter and its mark grow with it, up to the template's sizes.
  void ScaleToSize(Engine::Vec2 letterSize);

  bool IsSelected() const;
  void Select();
  void Deselect();

  void MoveTo(Engine::Vec3 newPosition, Engine::Action endMovementAction);
  void Remove(Engine::Action action);

  // Each ends the one before
  void PlayValidWordAnimation();
  void PlayInvalidWordAnimation();
  void PlayVictoryAnimation(float animDuration);

 private:
  Engine::Tween Bounce();
  void StopCurrentAnimation();

  Engine::Ref<Engine::Label> _textField;
  Engine::Ref<Engine::Image> _selectionMark;
  Engine::Ref<PulseButtonEffect> _pulseEffect;
  Engine::Ref<Engine::Transform> _explosion;
  float _largestSize = 200, _fontShare = 0.7f;
  float _shakeAngle = 100;  // degrees
  Colors _colors;
  Engine::Tween _currentAnim;
};

}  // namespace Zelkin
