#pragma once

#include <memory>
#include <vector>

#include "engine/math/vector.h"
#include "engine/scene/component.h"

namespace Engine {

/// Where an object is: its place in the tree and its position, rotation and scale there. Every object has one.
class Transform : public Component {
 public:
  static void Describe(TypeBuilder<Transform>& type);

  // The tree
  Transform* Parent() const { return _parent; }
  /// Reparents the object; null makes it a root of its scene. It keeps either its world or its local transform.
  virtual void SetParent(Transform* parent, bool keepWorldPlace = true);
  std::size_t ChildCount() const { return _children.size(); }
  Transform& Child(std::size_t index) const { return *_children.at(index); }
  const std::vector<std::shared_ptr<Transform>>& Children() const { return _children; }
  /// By name, or by a path of names: "Panel/Title". Inactive ones too.
  Transform* Find(std::string_view path) const;
  bool IsBelow(const Transform& other) const;  // it or one of its ancestors is the other
  Transform& Root() const;
  std::size_t SiblingIndex() const;
  void SetSiblingIndex(std::size_t index);  // clamped to the last index
  void SetAsFirstSibling() { SetSiblingIndex(0); }
  void SetAsLastSibling() { SetSiblingIndex(static_cast<std::size_t>(-1)); }

  // Local space
  Vec3 LocalPosition() const { return _position + Origin(); }
  void SetLocalPosition(Vec3 position);
  Rotation LocalRotation() const { return _rotation; }
  void SetLocalRotation(Rotation rotation);
  Vec3 LocalAngles() const { return _rotation.Angles(); }
  void SetLocalAngles(Vec3 degrees) { SetLocalRotation(Rotation::FromAngles(degrees)); }
  Vec3 LocalScale() const { return _scale; }
  void SetLocalScale(Vec3 scale);

  // World space
  Vec3 Position() const { return WorldMatrix().Origin; }
  void SetPosition(Vec3 position);
  Rotation WorldRotation() const;
  void SetWorldRotation(Rotation rotation);
  Vec3 Angles() const { return WorldRotation().Angles(); }
  void SetAngles(Vec3 degrees) { SetWorldRotation(Rotation::FromAngles(degrees)); }
  /// All scales multiplied; exact while no ancestor is both rotated and scaled unevenly.
  Vec3 WorldScale() const;

  const Matrix& WorldMatrix() const;
  Vec3 ToWorld(Vec3 local) const { return WorldMatrix() * local; }
  Vec3 ToLocal(Vec3 world) const { return WorldMatrix().Inverse() * world; }

  /// Incremented whenever any object changes its parent or sibling index.
  static unsigned TreeVersion() { return _treeVersion; }

 protected:
  /// The kind of transform that a new child object gets.
  virtual std::shared_ptr<Transform> MakeForChild() const { return std::make_shared<Transform>(); }
  /// Where the designer's position counts from, seen from the parent. Anchored transforms override it.
  virtual Vec3 Origin() const { return {}; }
  virtual void OnChildrenChanged() {}
  virtual void OnParentChanged() {}
  void MarkChanged();
  /// The position as designers write it and records keep it: counted from the origin.
  Vec3 PositionFromOrigin() const { return _position; }
  void SetPositionFromOrigin(Vec3 position);

 private:
  friend class SceneObject;
  friend class Scenes;
  /// Takes the object out of its parent or scene and gives it to the caller.
  std::shared_ptr<SceneObject> Detach();
  void Attach(std::shared_ptr<SceneObject> child);
  /// Replaces an object's former transform.
  void Replace(Transform& former);

  Transform* _parent = nullptr;
  std::vector<std::shared_ptr<Transform>> _children;  // each owns its whole object
  Vec3 _position;
  Rotation _rotation;
  Vec3 _scale{1, 1, 1};
  mutable Matrix _world;
  mutable bool _worldIsOld = true;
  static inline unsigned _treeVersion = 0;
};

// Compiled once, in transform.cpp.
extern template const Type& Type::Of<Transform>();
extern template const Type& Type::Of<Ref<Transform>>();
extern template const Type& Type::Of<Vec2>();
extern template const Type& Type::Of<Vec3>();
extern template const Type& Type::Of<Color>();

}  // namespace Engine
