/*
 * Resolves a textual path once, in the constructor, to the address of a field, and keeps it with
 * the mixer for that type so that later writes need no lookup. Read and Now make values of the
 * kind that Set mixes or steps between. For rotations these values hold a Vec3 of angles while the
 * slot holds a Rotation, a convention that Read, Now and the mixer table must share.
 */
#include "engine/motion/animation/animated_field.h"

#include <typeindex>
#include <unordered_map>

#include "engine/files/resources.h"
#include "engine/math/vector.h"
#include "engine/object/text.h"

namespace Engine {

AnimatedField::AnimatedField(SceneObject& from, std::string_view path) {
  const auto fail = [&](std::string_view what) {
    throw RecordError(Format("{0} has no {1} \"{2}\"", from.Name, what, path), 0);
  };
  SceneObject* host = &from;
  if (const std::size_t slash = path.rfind('/'); slash != std::string_view::npos) {
    const Transform* child = from.Transform().Find(path.substr(0, slash));
    if (!child) fail("child at");
    host = &child->Host();
  }
  // Without a slash rfind gives npos, and npos + 1 wraps to 0, so the whole path is split.
  std::vector<std::string_view> names = Split(path.substr(path.rfind('/') + 1), '.');

  // A bare name is tried on the object first, then on its transform. In "CanvasGroup.alpha" the
  // first name is a component type, so the candidates become the components of that type or
  // derived from it, and only "alpha" is left to find.
  std::vector<Object*> owners{host, &host->Transform()};
  if (const Type* component = Type::Find(names[0]); component && component->Is(Type::Of<Component>())) {
    owners.clear();
    for (const auto& one : host->Components()) {
      if (Type::Of(*one).Is(*component)) owners.push_back(one.get());
    }
    names.erase(names.begin());
  }
  for (Object* owner : owners) {
    _object = owner;
    _ownerType = &Type::Of(*owner);
    _owner = _slot = _ownerType->Address(owner);
    _type = _ownerType;
    for (const std::string_view name : names) {
      const Type::Found found = _type->FindField(_slot, name);
      _slot = found.Member ? found.Member->Slot(found.Owner) : nullptr;
      if (!_slot) break;
      _type = &found.Member->Of();
    }
    // The first owner on which the whole path resolves wins. A path that ends at the component
    // type leaves no names and is refused.
    if (_slot && !names.empty()) break;
    _slot = nullptr;
  }
  if (!_slot) fail("field");
  _life = _object->Alive();
  _mix = MixerOf(*_type);
  _isSwitch = names[0] == (_object == host ? "active" : "enabled");
}

template <class T>
void AnimatedField::Mix(void* result, const void* from, const void* to, float share) {
  *static_cast<T*>(result) = Lerp(*static_cast<const T*>(from), *static_cast<const T*>(to), share);
}

AnimatedField::Mixer AnimatedField::MixerOf(const Type& type) {
  static const std::unordered_map<std::type_index, Mixer> mixers = {
      {typeid(float), &Mix<float>},
      {typeid(double), &Mix<double>},
      {typeid(int), &Mix<int>},
      {typeid(Vec2), &Mix<Vec2>},
      {typeid(Vec3), &Mix<Vec3>},
      {typeid(Color), &Mix<Color>},
      {typeid(Rotation), [](void* result, const void* from, const void* to, float share) {
         *static_cast<Rotation*>(result) =
             Rotation::FromAngles(Lerp(*static_cast<const Vec3*>(from), *static_cast<const Vec3*>(to), share));
       }}};
  const auto found = mixers.find(type.Id);
  return found == mixers.end() ? nullptr : found->second;
}

AnimatedField::Value AnimatedField::Read(const Json& json) const {
  if (_type->Id == typeid(Rotation)) {
    auto angles = std::make_shared<Vec3>();
    if (const auto degrees = json.AsReal()) {
      angles->Z = static_cast<float>(*degrees);
    } else {
      ContentReader().Read(Type::Of<Vec3>(), angles.get(), json);
    }
    return angles;
  }
  const Value value = _type->New();
  ContentReader().Read(*_type, value.get(), json);
  return value;
}

AnimatedField::Value AnimatedField::Now() const {
  if (_type->Id == typeid(Rotation)) return std::make_shared<Vec3>(static_cast<const Rotation*>(_slot)->Angles());
  const Value value = _type->New();
  _type->Assign(value.get(), _slot);
  return value;
}

void AnimatedField::Set(const Value& from, const Value& to, float share) const {
  if (!*_life) return;
  if (_mix) {
    _mix(_slot, from.get(), to.get(), share);
  } else {
    // Types without a mixer hold the start value until the end: a share of 0.99 still gives from,
    // 1 gives to.
    const void* value = (share < 1 ? from : to).get();
    if (_isSwitch) {
      const bool on = *static_cast<const bool*>(value);
      if (auto* component = dynamic_cast<Component*>(_object)) {
        component->SetEnabled(on);
      } else {
        static_cast<SceneObject*>(_object)->SetActive(on);
      }
      return;
    }
    _type->Assign(_slot, value);
  }
  // The hook runs on the outer owner, even when the slot lies in a nested value, as for
  // "position.x".
  _ownerType->CallAfterRead(_owner);
}

}  // namespace Engine
