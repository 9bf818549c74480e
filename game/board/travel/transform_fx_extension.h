#pragma once

#include "game/board/travel/transform_extension.h"

namespace Zelkin {

/// A component that fits new effects to its object.
class IFxModifier {
 public:
  virtual ~IFxModifier() = default;
  virtual void ModifyFx(Engine::SceneObject& fx) = 0;
};

class TransformFxExtension {
 public:
  /// An effect under a parent, whose modifiers see it first. It goes after so many seconds of game time; with none
  /// above 0 its caller takes it away. Only those that ignore the player's settings for effects are made: else there is
  /// none.
  template <class T>
  static T* InstantiateFx(Engine::Transform* parent, const T* original, float lifeTime = -1,
                          bool ignoreUserFXSettings = false) {
    if (!ignoreUserFXSettings) return nullptr;
    T* fx = TransformExtension::InstantiateElement(parent, original);
    if (fx) Begin(parent, fx->Host(), lifeTime);
    return fx;
  }

 private:
  static void Begin(Engine::Transform* parent, Engine::SceneObject& fx, float lifeTime);
};

}  // namespace Zelkin
