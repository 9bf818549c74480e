/*
 * Keeps objects in a tree and works out where each one is in the world. A parent owns its children
 * through shared pointers and a scene owns its roots, while the way up is a plain pointer.
 * SetParent takes an object out with Detach and hands it to Attach or to the scene's roots.
 * Setters store local values and call MarkChanged, which flags the subtree; WorldMatrix rebuilds a
 * flagged matrix when it is next asked for.
 */
#include "engine/scene/transform.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "engine/object/text.h"
#include "engine/scene/scene.h"

namespace Engine {

// A record fills the fields without going through the setters, so MarkChanged has to run
// afterwards, or an old world matrix would stay in use.
void Transform::Describe(TypeBuilder<Transform>& type) {
  type.Base<Component>()
      .Field("position", &Transform::_position)
      .Field("rotation", &Transform::_rotation)
      .Field("scale", &Transform::_scale)
      .AfterRead(&Transform::MarkChanged);
}

Transform* Transform::Find(std::string_view path) const {
  const std::size_t slash = path.find('/');
  const std::string_view name = path.substr(0, slash);
  // ".." at the end gives the parent itself, and "../Door" goes on from there; at a root both give
  // null.
  if (name == "..") return _parent && slash != std::string_view::npos ? _parent->Find(path.substr(slash + 1)) : _parent;
  for (const auto& child : _children) {
    if (child->Host().Name != name) continue;
    if (slash == std::string_view::npos) return child.get();
    // Siblings may share a name, so a dead end below one "Panel" goes on to the next.
    if (Transform* found = child->Find(path.substr(slash + 1))) return found;
  }
  return nullptr;
}

bool Transform::IsBelow(const Transform& other) const {
  // The search starts with the object itself, so SetParent also refuses an object as its own
  // parent.
  for (const Transform* at = this; at; at = at->_parent) {
    if (at == &other) return true;
  }
  return false;
}

Transform& Transform::Root() const {
  const Transform* at = this;
  while (at->_parent) at = at->_parent;
  return *const_cast<Transform*>(at);
}

std::shared_ptr<SceneObject> Transform::Detach() {
  // Taken before the lists change, since the entry there may be the last owner.
  std::shared_ptr<SceneObject> object = std::static_pointer_cast<SceneObject>(Host().shared_from_this());
  ++_treeVersion;
  if (_parent) {
    std::erase_if(_parent->_children, [&](const auto& child) { return child.get() == this; });
    std::exchange(_parent, nullptr)->OnChildrenChanged();
    OnParentChanged();
  } else if (Scene* scene = Host()._scene) {
    std::erase(scene->_roots, object);
    Host()._scene = nullptr;
  }
  return object;
}

void Transform::Attach(std::shared_ptr<SceneObject> child) {
  Transform& transform = child->Transform();
  ++_treeVersion;
  transform._parent = this;
  // The entry points to the transform but shares ownership of the object that it is part of.
  _children.emplace_back(std::move(child), &transform);
  transform.MarkChanged();
  transform.OnParentChanged();
  OnChildrenChanged();
  if (Host()._isEnding) Destroy(&transform.Host());  // it goes with its parent
}

void Transform::SetParent(Transform* parent, bool keepWorldPlace) {
  if (parent == _parent || Host()._isEnding) return;  // what is destroyed stays together
  for (const Transform* at = parent; at; at = at->_parent) {
    if (at->Host()._isEnding) return Destroy(&Host());  // and who joins it goes too
  }
  if (parent && parent->IsBelow(*this))
    throw std::invalid_argument(Format("{0} cannot hang below itself", Host().Name));
  // The world values and the scene are read while the old parent is still there; Detach cuts the
  // link they are worked out from.
  const Vec3 position = Position(), scale = WorldScale();
  const Rotation rotation = WorldRotation();
  Scene* scene = Host().Scene();
  std::shared_ptr<SceneObject> object = Detach();
  if (parent) {
    parent->Attach(object);
  } else if (scene) {
    if (scene->IsDestroyed()) scene = &Scenes::Get().Active();
    object->_scene = scene;
    scene->_roots.push_back(object);
  }
  MarkChanged();
  const Vec3 around = parent ? parent->WorldScale() : Vec3(1, 1, 1);
  if (keepWorldPlace && around.X != 0 && around.Y != 0 && around.Z != 0) {  // a parent without size has no such place
    SetPosition(position);
    SetWorldRotation(rotation);
    // A world scale of 2 under a parent of 4 becomes a local scale of 0.5.
    SetLocalScale({scale.X / around.X, scale.Y / around.Y, scale.Z / around.Z});
  }
  object->RefreshActive();
}

void Transform::Replace(Transform& former) {
  _position = former._position;
  _rotation = former._rotation;
  _scale = former._scale;
  _parent = former._parent;
  ++_treeVersion;
  _children = std::move(former._children);
  for (const auto& child : _children) {
    child->_parent = this;
    child->MarkChanged();
    child->OnParentChanged();
  }
  if (_parent) {
    for (auto& child : _parent->_children) {
      // The new entry shares ownership with the old one and takes its place, so the object lives
      // on and keeps its sibling index.
      if (child.get() == &former) child = std::shared_ptr<Transform>(child, this);
    }
  }
  former._parent = nullptr;
  former._children.clear();
}

std::size_t Transform::SiblingIndex() const {
  if (!_parent) {
    const Scene* scene = Host()._scene;
    if (!scene) return 0;
    const auto& roots = scene->_roots;
    return static_cast<std::size_t>(
        std::find_if(roots.begin(), roots.end(), [&](auto& root) { return root.get() == &Host(); }) - roots.begin());
  }
  const auto& siblings = _parent->_children;
  return static_cast<std::size_t>(
      std::find_if(siblings.begin(), siblings.end(), [&](auto& one) { return one.get() == this; }) - siblings.begin());
}

void Transform::SetSiblingIndex(std::size_t index) {
  ++_treeVersion;
  const auto move = [&](auto& list) {
    const auto from = list.begin() + static_cast<std::ptrdiff_t>(SiblingIndex());
    // SetAsLastSibling passes the largest number, which ends here as the last index.
    const auto to = list.begin() + static_cast<std::ptrdiff_t>(std::min(index, list.size() - 1));
    // Moving index 0 to 2 turns A B C D into B C A D, and moving 3 to 1 gives A D B C; the others
    // keep their order.
    if (from < to) {
      std::rotate(from, from + 1, to + 1);
    } else {
      std::rotate(to, from, from + 1);
    }
  };
  if (_parent) {
    move(_parent->_children);
    _parent->OnChildrenChanged();
  } else if (Scene* scene = Host()._scene) {
    move(scene->_roots);
  }
}

void Transform::SetLocalPosition(Vec3 position) {
  // With an origin of 10, a local position of 25 is kept as 15, and LocalPosition adds the 10
  // again.
  SetPositionFromOrigin(position - Origin());
}

void Transform::SetPositionFromOrigin(Vec3 position) {
  _position = position;
  MarkChanged();
}

void Transform::SetLocalRotation(Rotation rotation) {
  // Who turns a little in every frame adds up rounding, which would stretch or shrink what is turned.
  const float length =
      std::sqrt(rotation.X * rotation.X + rotation.Y * rotation.Y + rotation.Z * rotation.Z + rotation.W * rotation.W);
  // A length of 0 cannot be brought to 1, so such a rotation is stored as given.
  if (length > 0 && std::abs(length - 1) > 1e-6f) {
    rotation = {rotation.X / length, rotation.Y / length, rotation.Z / length, rotation.W / length};
  }
  _rotation = rotation;
  MarkChanged();
}

void Transform::SetLocalScale(Vec3 scale) {
  _scale = scale;
  MarkChanged();
}

void Transform::SetPosition(Vec3 position) {
  SetLocalPosition(_parent ? _parent->ToLocal(position) : position);
}

Rotation Transform::WorldRotation() const {
  return _parent ? _parent->WorldRotation() * _rotation : _rotation;
}

void Transform::SetWorldRotation(Rotation rotation) {
  SetLocalRotation(_parent ? _parent->WorldRotation().Inverse() * rotation : rotation);
}

Vec3 Transform::WorldScale() const {
  return _parent ? _parent->WorldScale() * _scale : _scale;
}

const Matrix& Transform::WorldMatrix() const {
  if (_worldIsOld) {
    const Matrix local = Matrix::Of(LocalPosition(), _rotation, _scale);
    // The parent is brought up to date first, so a current matrix has current ones above it;
    // MarkChanged relies on this to stop early.
    _world = _parent ? _parent->WorldMatrix() * local : local;
    _worldIsOld = false;
  }
  return _world;
}

void Transform::MarkChanged() {
  if (_worldIsOld) return;  // then everything below is old too
  _worldIsOld = true;
  for (const auto& child : _children) child->MarkChanged();
}

// These match the extern declarations in the header; without them, other files that use these
// types would not link.
template const Type& Type::Of<Transform>();
template const Type& Type::Of<Ref<Transform>>();
template const Type& Type::Of<Vec2>();
template const Type& Type::Of<Vec3>();
template const Type& Type::Of<Color>();

}  // namespace Engine
