#pragma once

#include <string>
#include <vector>

#include "engine/scene/scene_object.h"

namespace Zelkin {

// A combo is counted from 1 here: 1 is the second word of a run. Beyond the end of a list its last entry holds.

class ComboColorController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<ComboColorController>& type);
  /// White when it has no colours.
  Engine::Color GetComboColor(int combo) const;

 private:
  std::vector<Engine::Color> _comboColors;
};

/// Shows one effect at a time.
class ComboFxController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<ComboFxController>& type);
  void OnCombo(int combo);
  void Stop();

 private:
  Engine::Ref<Engine::Transform> _container;
  std::vector<Engine::Ref<Engine::Transform>> _fxPrefabs;
  Engine::Ref<Engine::Transform> _currentFx;
};

/// One message of praise, shown by the MessageSystemController on its object. It destroys itself.
class ComboMessagesController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<ComboMessagesController>& type);
  void Animate(int combo);

 private:
  std::vector<std::string> _messages{"combo_01", "combo_02", "combo_03", "combo_04", "combo_05", "combo_06"};
  Engine::Ref<ComboColorController> _comboColorController;
};

}  // namespace Zelkin
