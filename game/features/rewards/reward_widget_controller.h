#pragma once

#include "engine/scene/scene_object.h"

namespace Engine {
class Image;
class Label;
}  // namespace Engine
namespace Veltrane {
class CurrencySet;
struct CurrencyValue;
}  // namespace Veltrane

namespace Zelkin {

/// One currency of a reward, as its big icon and "+25"; the template "rewards/line".
class RewardWidgetController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<RewardWidgetController>& type);

  /// Adds a copy of `line` to the container for each currency.
  static void AddLines(const Veltrane::CurrencySet& reward, const Engine::SceneObject& line,
                       Engine::Transform& container, float scale = 1);
  void Init(const Veltrane::CurrencyValue& value);

 private:
  Engine::Ref<Engine::Image> _icon;
  Engine::Ref<Engine::Label> _text;
};

}  // namespace Zelkin
