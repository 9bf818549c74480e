/*
 * Implements the scene object helpers: reparenting, finding or creating children, naming copies
 * and wording the null messages. The placed variant of InstantiateWithName prepares a temporary
 * clone and passes it to the plain variant.
 */
#include "framework/extras/data/enjin_object_extensions.h"

#include "engine/frame/loop.h"
#include "framework/data/scene/scene_object_extension.h"

namespace Veltrane {

using Engine::SceneObject;

SceneObject& EnjinObjectExtensions::AddAsChildRelative(SceneObject& parent, SceneObject& child) {
  Engine::Transform& transform = child.Transform();
  // World values must be read before SetParent, since they depend on the parent; afterwards they
  // are written back as local ones.
  const Engine::Vec3 position = transform.Position();
  const Engine::Rotation rotation = transform.WorldRotation();
  transform.SetParent(&parent.Transform());
  transform.SetLocalPosition(position);
  transform.SetLocalRotation(rotation);
  return child;
}

SceneObject& EnjinObjectExtensions::FindOrCreateChildSceneObject(SceneObject& object, std::string name) {
  SceneObject* found = SceneObjectExtension::GetChildRecursive(object, name);
  return found ? *found : SceneObject::New(std::move(name), &object.Transform());
}

SceneObject& EnjinObjectExtensions::InstantiateWithName(const SceneObject& original, std::string name) {
  SceneObject& copy = Engine::Instantiate(original);
  copy.Name = std::move(name);
  return copy;
}

SceneObject& EnjinObjectExtensions::InstantiateWithName(const SceneObject& original, std::string name,
                                                        Engine::Vec3 position, Engine::Rotation rotation) {
  // Positioning a clone before instantiating it lets the final copy start out in its place, and
  // leaves the original untouched. The clone is released on return.
  const std::shared_ptr<SceneObject> placed = original.Clone();
  placed->Transform().SetPosition(position);
  placed->Transform().SetWorldRotation(rotation);
  return InstantiateWithName(*placed, std::move(name));
}

std::string EnjinObjectExtensions::NullMessage(std::string_view type, std::string_view message) {
  // Yields, for example, "[ERROR] [120] object [Slider] is null --> level 3" in frame 120; the
  // arrow is dropped without a message.
  return Engine::Format("[ERROR] [{0}] object [{1}] is null{2}{3}", Engine::Time::FrameCount(), type,
                        message.empty() ? "" : " --> ", message);
}

}  // namespace Veltrane
