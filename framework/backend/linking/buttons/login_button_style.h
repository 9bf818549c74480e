#pragma once

#include "engine/scene/component.h"

namespace Engine {
class Sprite;
}

namespace Veltrane {

/// Gives a sign-in button one of the looks that providers prescribe: its images "Background" and "Border", and its
/// first label.
class LoginButtonStyle : public Engine::Component {
 public:
  enum class Style { White, WhiteWithBlackBorder, Black };
  static void Describe(Engine::TypeBuilder<LoginButtonStyle>& type);

  void ApplyStyle(Style style);

 protected:
  void OnStart() override { ApplyStyle(_style); }

 private:
  Style _style = Style::White;
  bool _roundedCorners = false;
  std::shared_ptr<Engine::Sprite> _circleSprite;
};
void Describe(Engine::EnumBuilder<LoginButtonStyle::Style>& values);

class AppleSignInButtonStyle final : public LoginButtonStyle {
 public:
  static void Describe(Engine::TypeBuilder<AppleSignInButtonStyle>& type) { type.Base<LoginButtonStyle>(); }
};

}  // namespace Veltrane
