#pragma once

#include <string>
#include <vector>

#include "engine/motion/tween.h"
#include "engine/scene/scene_object.h"

namespace Engine {
class CanvasGroup;
class Image;
}  // namespace Engine
namespace Veltrane {
class LocalizedTextMesh;
}

namespace Zelkin {

/// A banner as wide as its text (template "board/banner"): it pops up, stays a while, fades and is deactivated.
class MessageSystemController : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<MessageSystemController>& type);

  /// The parameters are text keys too. The result ends with the banner.
  Engine::Tween Animate(const std::string& msgKey, const std::vector<std::string>& parameters,
                        Engine::Color backgroundColor, float appearTime);
  /// Makes the background as wide as the text.
  void UpdateTextSize();

 private:
  Engine::Ref<Engine::Image> _messageBackground;
  Engine::Ref<Engine::CanvasGroup> _messageContainer;
  Engine::Ref<Veltrane::LocalizedTextMesh> _messageLabel;
  Engine::Tween _animation;
};

}  // namespace Zelkin
