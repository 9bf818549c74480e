#pragma once

#include <string>

#include "engine/scene/component.h"
#include "game/board/tiles/custom_tile.h"

namespace Engine {
class Label;
}

namespace Zelkin {

/// The letter of a tile in its three looks. An optional second label repeats it for effects.
class TileLetterColorController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<TileLetterColorController>& type);
  enum class LetterState { Undefined = 0, Hinted = 1, Selected = 2, Filled = 3 };

  /// Without a skin: white, and grey for hints.
  void Init(const CustomTile* skin);
  void Init(const TileGradientColor& filledColor, Engine::Color hintedColor);

  Engine::Label& Label() const { return *_label; }
  void SetText(const std::string& text);
  void SetAlpha(float alpha);
  void SetFontSize(float size);

  LetterState State() const { return _state; }
  void ShowHinted();
  void ShowSelected() { Show(LetterState::Selected, _selectedColor); }
  void ShowFilled() { Show(LetterState::Filled, _filledColor); }
  /// One colour, until the next look.
  void SetColor(Engine::Color color);

 private:
  void Show(LetterState state, const TileGradientColor& gradient);
  template <class Change>
  void EachLabel(const Change& change);

  Engine::Ref<Engine::Label> _label, _labelEffect;
  LetterState _state = LetterState::Undefined;
  TileGradientColor _filledColor, _selectedColor;
  Engine::Color _hintedColor;
};

}  // namespace Zelkin
