#pragma once

#include <algorithm>
#include <array>
#include <atomic>
#include <cmath>
#include <memory>
#include <mutex>
#include <stdexcept>
#include <unordered_map>
#include <vector>

#include "engine/object/callback.h"
#include "framework/extras/collections/quad_tree_rect.h"

namespace Veltrane {

/// An object with bounds that a QuadTree can hold. One that moves on other threads must lock its bounds and listeners.
class IQuadObject {
 public:
  using BoundsListener = Engine::Callback<void(IQuadObject& sender)>;
  virtual ~IQuadObject() = default;
  virtual QuadTreeRect Bounds() const = 0;
  /// Listeners are called after the bounds have changed.
  virtual void AddBoundsChanged(const BoundsListener& listener) = 0;
  virtual void RemoveBoundsChanged(const BoundsListener& listener) = 0;
};

/// A spatial index of rectangles. It grows to cover its objects, and follows them when they move.
///
///   QuadTree<Bird> birds({1, 1}, 8);  // regions are not split below this size, nor below so many objects
///   birds.Insert(bird);
///   for (Bird* near : birds.Query({x, y, 10, 10})) ...
///
/// An object is held by the smallest region that contains it. The tree is thread-safe, shares ownership of its objects
/// and tells them apart by identity.
template <class T>
class QuadTree final : public Engine::Object {
 public:
  /// The quadrants of a region; north is smaller y.
  enum class Direction { NW = 0, NE = 1, SW = 2, SE = 3 };

  /// A region. A detached one stays valid, without a parent.
  class QuadTreeNode {
   public:
    explicit QuadTreeNode(const QuadTreeRect& bounds) : ID(_nextId++), Bounds(bounds) {}
    const int ID;
    const QuadTreeRect Bounds;
    std::shared_ptr<const QuadTreeNode> Parent() const { return _parent.lock(); }
    /// The objects that fit into none of its quadrants.
    const std::vector<T*>& Objects() const { return _objects; }
    /// Null without quadrants, and for what is no direction.
    std::shared_ptr<const QuadTreeNode> operator[](Direction quarter) const {
      const auto at = static_cast<std::size_t>(quarter);
      return at < _nodes.size() ? _nodes[at] : nullptr;
    }
    bool HasChildNodes() const { return _nodes[0] != nullptr; }

   private:
    friend class QuadTree;
    static inline std::atomic<int> _nextId = 0;
    std::weak_ptr<QuadTreeNode> _parent;
    std::array<std::shared_ptr<QuadTreeNode>, 4> _nodes;  // all or none, by Direction
    std::vector<T*> _objects;
  };
  using NodeList = std::vector<std::shared_ptr<const QuadTreeNode>>;

  /// With `sort`, queries return objects in insertion order.
  QuadTree(QuadTreeSize minLeafSize, int maxObjectsPerLeaf, bool sort = false)
      : _minLeafSize(minLeafSize), _maxObjectsPerLeaf(maxObjectsPerLeaf), _sort(sort) {
    const bool isArea = minLeafSize.Width() > 0 && minLeafSize.Height() > 0;
    if (!isArea || !IsFinite({{}, minLeafSize})) throw std::invalid_argument("A leaf must have a size above 0.");
  }

  std::shared_ptr<const QuadTreeNode> Root() const {
    const std::lock_guard guard(_syncLock);
    return _root;
  }

  /// Throws for an object that is already in the tree, and for bounds that are not finite.
  void Insert(std::shared_ptr<T> quadObject) {
    if (!quadObject) throw std::invalid_argument("quadObject");
    const std::lock_guard guard(_syncLock);
    if (_objects.contains(quadObject.get())) throw std::logic_error("The tree holds this object already");
    const QuadTreeRect bounds = quadObject->Bounds();
    MakeRoomFor(bounds);
    T& object = *quadObject;
    _objects.emplace(&object, Held{std::move(quadObject), nullptr, _sort ? _objectSortId++ : -1});
    InsertNodeObject(_root, object, bounds);
    object.AddBoundsChanged(Engine::Method<&QuadTree::OnObjectBoundsChanged>(this));
  }

  void Remove(T& quadObject) {
    const std::lock_guard guard(_syncLock);
    const auto found = _objects.find(&quadObject);
    if (found == _objects.end()) throw std::out_of_range("QuadObject not found in dictionary for removal");
    const Held held = found->second;
    quadObject.RemoveBoundsChanged(Engine::Method<&QuadTree::OnObjectBoundsChanged>(this));
    std::erase(held.Node->_objects, &quadObject);
    _objects.erase(found);
    MergeAbove(*held.Node);
  }

  std::vector<T*> Query(const QuadTreeRect& bounds) const {
    std::vector<T*> results;
    QueryNonAlloc(bounds, results);
    return results;
  }
  /// Like Query, but into a reusable list.
  void QueryNonAlloc(const QuadTreeRect& bounds, std::vector<T*>& results) const {
    const std::lock_guard guard(_syncLock);
    results.clear();
    if (_root) Collect(*_root, bounds, results);
    if (!_sort) return;
    std::sort(results.begin(), results.end(),
              [&](T* one, T* other) { return _objects.at(one).Order < _objects.at(other).Order; });
  }

  /// The insertion sequence number; -1 if the object is absent or sorting is off.
  int GetSortOrder(const T& quadObject) const {
    const std::lock_guard guard(_syncLock);
    const auto found = _objects.find(&quadObject);
    return found == _objects.end() ? -1 : found->second.Order;
  }
  int GetObjectCount() const {
    const std::lock_guard guard(_syncLock);
    return static_cast<int>(_objects.size());
  }
  /// Counts the root and its direct children only.
  int GetNodeCount() const {
    const std::lock_guard guard(_syncLock);
    return !_root ? 0 : _root->HasChildNodes() ? 5 : 1;
  }
  /// All nodes, in pre-order.
  void GetAllNodes(NodeList& results) const {
    const std::lock_guard guard(_syncLock);
    results.clear();
    if (_root) Collect(_root, results);
  }

 private:
  using Node = std::shared_ptr<QuadTreeNode>;
  struct Held {
    std::shared_ptr<T> Object;
    QuadTree::Node Node;
    int Order;
  };

  static bool IsFinite(const QuadTreeRect& rect) {
    return std::isfinite(rect.X()) && std::isfinite(rect.Y()) && std::isfinite(rect.Right()) &&
           std::isfinite(rect.Bottom());
  }
  static void Check(const QuadTreeRect& bounds) {
    if (!IsFinite(bounds)) throw std::invalid_argument("An object in a tree needs a finite place.");
  }

  /// Creates the root, or doubles it until it contains the bounds.
  void MakeRoomFor(const QuadTreeRect& bounds) {
    Check(bounds);
    Node root = _root;
    if (!root) {
      const double leaves = std::max(
          {1.0, std::ceil(bounds.Width() / _minLeafSize.Width()), std::ceil(bounds.Height() / _minLeafSize.Height())});
      root = std::make_shared<QuadTreeNode>(
          QuadTreeRect(bounds.X(), bounds.Y(), _minLeafSize.Width() * leaves, _minLeafSize.Height() * leaves));
      Check(root->Bounds);
    }
    while (!root->Bounds.Contains(bounds)) root = ExpandRoot(root, bounds);
    _root = root;
  }

  Node ExpandRoot(const Node& root, const QuadTreeRect& newChildBounds) {
    const QuadTreeRect& old = root->Bounds;
    const bool north = old.Y() < newChildBounds.Y(), west = old.X() < newChildBounds.X();
    const QuadTreeRect bounds(west ? old.X() : old.X() - old.Width(), north ? old.Y() : old.Y() - old.Height(),
                              old.Width() * 2, old.Height() * 2);
    Check(bounds);
    const Node expanded = std::make_shared<QuadTreeNode>(bounds);
    SetupChildNodes(expanded);
    const Direction quarter = north ? (west ? Direction::NW : Direction::NE) : west ? Direction::SW : Direction::SE;
    SetChild(expanded, quarter, root);
    return expanded;
  }

  static void SetChild(const Node& node, Direction quarter, Node child) {
    child->_parent = node;
    node->_nodes[static_cast<std::size_t>(quarter)] = std::move(child);
  }

  void SetupChildNodes(const Node& node) {
    const double x = node->Bounds.X(), y = node->Bounds.Y();
    const double width = node->Bounds.Width() / 2, height = node->Bounds.Height() / 2;
    if (width < _minLeafSize.Width() || height < _minLeafSize.Height()) return;
    const auto add = [&](Direction quarter, double left, double top) {
      SetChild(node, quarter, std::make_shared<QuadTreeNode>(QuadTreeRect(left, top, width, height)));
    };
    add(Direction::NW, x, y);
    add(Direction::NE, x + width, y);
    add(Direction::SW, x, y + height);
    add(Direction::SE, x + width, y + height);
  }

  static Node ChildFor(const QuadTreeNode& node, const QuadTreeRect& bounds) {
    for (const Node& child : node._nodes) {
      if (child && child->Bounds.Contains(bounds)) return child;
    }
    return nullptr;
  }

  void InsertNodeObject(Node node, T& object, const QuadTreeRect& bounds) {
    if (!node->HasChildNodes() && static_cast<int>(node->_objects.size()) + 1 > _maxObjectsPerLeaf) Split(node);
    if (const Node child = ChildFor(*node, bounds)) return InsertNodeObject(child, object, bounds);
    node->_objects.push_back(&object);
    _objects.at(&object).Node = std::move(node);
  }

  void Split(const Node& node) {
    SetupChildNodes(node);
    if (!node->HasChildNodes()) return;
    for (T* object : std::exchange(node->_objects, {})) InsertNodeObject(node, *object, object->Bounds());
  }

  /// Walks up the tree, merging quadrants into their parent while it has room for all their objects.
  void MergeAbove(const QuadTreeNode& changed) {
    for (Node node = changed._parent.lock(); node; node = node->_parent.lock()) {
      if (CountObjects(*node) > _maxObjectsPerLeaf) return;
      for (Node& child : node->_nodes) {
        if (!child) continue;
        TakeObjects(*child, node);
        child->_parent.reset();
        child = nullptr;
      }
    }
  }
  static int CountObjects(const QuadTreeNode& node) {
    int count = static_cast<int>(node._objects.size());
    for (const Node& child : node._nodes) {
      if (child) count += CountObjects(*child);
    }
    return count;
  }
  void TakeObjects(QuadTreeNode& from, const Node& to) {
    for (T* object : std::exchange(from._objects, {})) {
      to->_objects.push_back(object);
      _objects.at(object).Node = to;
    }
    for (const Node& child : from._nodes) {
      if (child) TakeObjects(*child, to);
    }
  }

  void OnObjectBoundsChanged(IQuadObject& sender) {
    T* object = dynamic_cast<T*>(&sender);
    const std::lock_guard guard(_syncLock);
    const auto found = _objects.find(object);
    if (found == _objects.end()) return;  // removed while it moved
    const Node node = found->second.Node;
    const QuadTreeRect bounds = object->Bounds();
    if (node->Bounds.Contains(bounds) && !node->HasChildNodes()) return;
    MakeRoomFor(bounds);
    std::erase(node->_objects, object);
    InsertNodeObject(_root, *object, bounds);
    MergeAbove(*node);
  }

  static void Collect(const QuadTreeNode& node, const QuadTreeRect& bounds, std::vector<T*>& results) {
    if (!bounds.IntersectsWith(node.Bounds)) return;
    for (T* object : node._objects) {
      if (bounds.IntersectsWith(object->Bounds())) results.push_back(object);
    }
    for (const Node& child : node._nodes) {
      if (child) Collect(*child, bounds, results);
    }
  }
  static void Collect(const Node& node, NodeList& results) {
    results.push_back(node);
    for (const Node& child : node->_nodes) {
      if (child) Collect(child, results);
    }
  }

  const QuadTreeSize _minLeafSize;
  const int _maxObjectsPerLeaf;
  const bool _sort;
  mutable std::recursive_mutex _syncLock;  // an object may report a move from inside Bounds()
  Node _root;
  std::unordered_map<const T*, Held> _objects;
  int _objectSortId = 0;
};

}  // namespace Veltrane
