#pragma once

#include <cstdint>
#include <string>

#include "engine/scene/scene_object.h"

namespace Engine {
class Image;
class Label;
}  // namespace Engine

namespace Zelkin {

/// A currency's icon and an amount with its sign; the template "rewards/resource". An unknown currency has no icon.
class SimpleResourceWidget final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<SimpleResourceWidget>& type);
  enum class Format { None = 0, Plus = 1, Minus = 2 };

  std::string ResourceType = "gold";

  void Setup(std::string resourceType, std::int64_t amount, Format format = Format::None, bool forceImage = false);
  void UpdateIcon();
  void OnResourceTypeChange() { UpdateIcon(); }
  static std::string GetAppendFormat(Format format);

 protected:
  void OnStart() override { UpdateIcon(); }

 private:
  Engine::Ref<Engine::Image> _icon;
  Engine::Ref<Engine::SceneObject> _skeldaContainer;  // an animated icon, which the picture replaces
  Engine::Ref<Engine::Label> _value;
};

}  // namespace Zelkin
