#pragma once

#include <string>

#include "engine/scene/component.h"

namespace Engine {
class Label;
}

namespace Veltrane {

/// On a text that drifts away from where something was gained or spent. It destroys itself.
class Floater final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<Floater>& type);

  /// A copy of a label's template, with a text.
  static Engine::Label& Spawn(const Engine::Label& prefab, Engine::Transform& parent, std::string text);
  /// "+1,200", "-50"
  static std::string SignedAmount(std::int64_t amount);

 protected:
  void OnAwake() override;

 private:
  float _lifetime = 1;
};

}  // namespace Veltrane
