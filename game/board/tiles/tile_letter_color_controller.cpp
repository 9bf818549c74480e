/*
 * Keeps the colours of a tile's letter and applies them to its labels. Init only stores them, so
 * it has to come before the look that should use them. Text, alpha, font size and plain colours
 * reach the effect label too, whereas gradients and outlines go to the main label alone.
 */
#include "game/board/tiles/tile_letter_color_controller.h"

#include "engine/ui/graphics/label.h"

namespace Zelkin {

void TileLetterColorController::Describe(Engine::TypeBuilder<TileLetterColorController>& type) {
  type.Base<Component>()
      .Field("label", &TileLetterColorController::_label)
      .Field("labelEffect", &TileLetterColorController::_labelEffect);
}

template <class Change>
void TileLetterColorController::EachLabel(const Change& change) {
  change(*_label);
  if (_labelEffect) change(*_labelEffect);
}

void TileLetterColorController::Init(const CustomTile* skin) {
  constexpr Engine::Color kGrey{0.5f, 0.5f, 0.5f};
  Init(skin ? skin->LetterFilledColor() : TileGradientColor(), skin ? skin->LetterColorHinted() : kGrey);
  // Does not depend on the skin; the other Init leaves it untouched.
  _selectedColor = CustomTile::LetterSelectedColor();
}

void TileLetterColorController::Init(const TileGradientColor& filledColor, Engine::Color hintedColor) {
  _filledColor = filledColor;
  _hintedColor = hintedColor;
}

void TileLetterColorController::SetText(const std::string& text) {
  EachLabel([&](Engine::Label& label) { label.SetText(text); });
}

void TileLetterColorController::SetAlpha(float alpha) {
  EachLabel([&](Engine::Label& label) { label.SetAlpha(alpha); });
}

void TileLetterColorController::SetFontSize(float size) {
  EachLabel([&](Engine::Label& label) { label.SetFontSize(size); });
}

// Puts alpha back to 1 on both labels, so a SetAlpha that should last has to follow it. The state
// stays as it was.
void TileLetterColorController::SetColor(Engine::Color color) {
  EachLabel([&](Engine::Label& label) {
    label.HasGradient = false;
    label.Color = color.WithAlpha(1);
  });
}

void TileLetterColorController::ShowHinted() {
  _state = LetterState::Hinted;
  SetColor(_hintedColor);
  _label->Look.OutlineColor = _filledColor.BottomLeft;
}

void TileLetterColorController::Show(LetterState state, const TileGradientColor& gradient) {
  _state = state;
  _label->HasGradient = true;
  // Replaces the tint that SetColor or ShowHinted left, or it would remain under the gradient.
  _label->Color = _label->Look.OutlineColor = Engine::Color();
  _label->Look.Color = gradient;
}

}  // namespace Zelkin
