#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/object/type.h"

namespace Engine {
class Sprite;
}

namespace Zelkin::Keyboard {

/// Designers write a letter key as its label alone: "Q".
struct KeyboardKeyConfiguration {
  static void Describe(Engine::TypeBuilder<KeyboardKeyConfiguration>& type);
  const std::string& IdOrLabel() const { return Id.empty() ? Label : Id; }

  bool IsFunctionKey = false;
  std::string Id, Label;
  std::shared_ptr<Engine::Sprite> Sprite;  // of a function key, in the place of its label
};

/// One row.
struct KeyboardLayout {
  static void Describe(Engine::TypeBuilder<KeyboardLayout>& type) { type.Field("keys", &KeyboardLayout::Keys); }
  std::vector<KeyboardKeyConfiguration> Keys;
};

/// One set of keys.
struct KeyboardConfiguration {
  static void Describe(Engine::TypeBuilder<KeyboardConfiguration>& type) {
    type.Field("layouts", &KeyboardConfiguration::Layouts);
  }
  std::vector<KeyboardLayout> Layouts;
};

struct KeyboardKeyPressResponse {
  std::string Id, Label;
};

}  // namespace Zelkin::Keyboard
