#pragma once

#include <memory>
#include <string_view>

#include "engine/object/json.h"
#include "engine/object/type.h"
#include "engine/scene/scene_object.h"

namespace Engine {

/// A binding to a described field of a live object, for animations to set.
///
/// The path is relative to an object, as in templates: "scale", "position.x", "CanvasGroup.alpha" or
/// "Panel/Title/Text.color". Numbers, vectors, colours and angles are interpolated; anything else steps.
class AnimatedField {
 public:
  /// Throws RecordError where there is no such field.
  AnimatedField(SceneObject& from, std::string_view path);

  using Value = std::shared_ptr<void>;
  /// Parses a value in template syntax. Rotations are kept as angles, so 0 to 720 turns twice.
  Value Read(const Json& json) const;
  Value Now() const;

  /// Sets the interpolated value; does nothing once the object is destroyed.
  void Set(const Value& from, const Value& to, float share) const;

  /// The life of the field's owner.
  const Life& Owner() const { return _life; }

 private:
  using Mixer = void (*)(void* result, const void* from, const void* to, float share);
  template <class T>
  static void Mix(void* result, const void* from, const void* to, float share);
  static Mixer MixerOf(const Type& type);

  Object* _object = nullptr;
  Life _life;
  const Type* _ownerType = nullptr;
  void* _owner = nullptr;
  const Type* _type = nullptr;  // of the field
  void* _slot = nullptr;
  Mixer _mix = nullptr;
  bool _isSwitch = false;  // whether an object is active or a component enabled
};

}  // namespace Engine
