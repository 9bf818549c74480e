#pragma once

#include "engine/ui/graphics/label.h"
#include "engine/ui/widgets/slider.h"

namespace Veltrane {

/// A bar and a line of text; either may be left out.
///
///   "BasicProgressBarController": { "slider": "@Bar", "message": "@Message" }
class BasicProgressBarController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<BasicProgressBarController>& type);

  bool UseText = true;

  std::optional<std::string> Message() const;
  void SetMessage(std::string message);
  /// From 0 to 1.
  float Percent() const { return _slider ? _slider->Value() : 0; }
  void SetPercent(float percent);

 private:
  Engine::Ref<Engine::Slider> _slider;
  Engine::Ref<Engine::Label> _message;
};

}  // namespace Veltrane
