/*
 * Colours and sizes the images and label of a sign-in button for one of three styles. ApplyStyle
 * finds its parts by object name on each call and computes the look from the border's size, so it
 * can be called again with another style.
 */
#include "framework/backend/linking/buttons/login_button_style.h"

#include "engine/draw/sprite.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/label.h"
#include "framework/util/log/log.h"

namespace Veltrane {

void Describe(Engine::EnumBuilder<LoginButtonStyle::Style>& values) {
  using Style = LoginButtonStyle::Style;
  values.Values<Style::White, Style::WhiteWithBlackBorder, Style::Black>();
}

void LoginButtonStyle::Describe(Engine::TypeBuilder<LoginButtonStyle>& type) {
  type.Base<Engine::Component>()
      .Field("style", &LoginButtonStyle::_style)
      .Field("roundedCorners", &LoginButtonStyle::_roundedCorners)
      .Field("circleSprite", &LoginButtonStyle::_circleSprite);
}

void LoginButtonStyle::ApplyStyle(Style style) {
  // Relies on White being the first enumerator and Black the last. A style added after Black would
  // throw until this check is changed.
  if (style < Style::White || style > Style::Black) throw std::out_of_range("style");
  Engine::Image *background = nullptr, *border = nullptr;
  for (Engine::Image* image : Host().GetComponentsInChildren<Engine::Image>(true)) {
    // The loop doesn't stop at a match, so of several images with the same name the last one
    // counts.
    if (image->Host().Name == "Background") background = image;
    if (image->Host().Name == "Border") border = image;
  }
  // Both images are required even for styles without a border, because the border also gives the
  // size. Nothing has been changed at this point.
  if (!background || !border) {
    LogW("Couldn't find the images", this);
    return;
  }
  const bool hasBorder = style == Style::WhiteWithBlackBorder;
  background->Sprite = _roundedCorners ? _circleSprite : nullptr;
  // Measured from the border and not from the background itself, so repeated calls don't shrink it
  // further. A border of 200 by 50 gives a background of 199 by 49.
  background->RectTransform().SetSize(border->RectTransform().Size() -
                                      (hasBorder ? Engine::Vec2{1, 1} : Engine::Vec2{}));
  border->SetEnabled(hasBorder);
  // Gives the border the same shape as the background, so that the corners match.
  if (hasBorder) border->Sprite = background->Sprite;

  const Engine::Color black{0, 0, 0, 1}, white{1, 1, 1, 1};
  background->Color = style == Style::Black ? black : white;
  if (auto* label = Host().GetComponentInChildren<Engine::Label>(true))
    label->Color = style == Style::Black ? white : black;
}

}  // namespace Veltrane
