#pragma once

#include <algorithm>
#include <memory>
#include <string>
#include <vector>

#include "engine/object/ordered_map.h"
#include "framework/core/container/contracts.h"

namespace Veltrane {

/// A diagnostic model of a container: its services, their dependencies and their history. A tool fills it from the
/// container's listeners; the game does not.
class DependencyGraph {
 public:
  enum class ActionType { Bind, Bound, Lookup, Aliased, Resolve, Create, Setup, Remove };

  /// Something that happened to a service.
  struct HistoryAction {
    InstallationPhase Phase;
    ActionType Action;
    std::string Data;

    std::string ToString() const;
  };

  /// A service.
  class Node {
   public:
    /// Nodes of the same graph, without duplicates.
    struct Set : std::vector<Node*> {
      void Add(Node& node) {
        if (std::find(begin(), end(), &node) == end()) push_back(&node);
      }
    };

    Node();  // an invalid node without a type
    explicit Node(const BindingKey& key);

    Set Incoming;   // dependents
    Set Outcoming;  // dependencies
    Set Implements;
    Set Aliases;
    Set Definitions;  // the bindings of this key
    std::vector<HistoryAction> History;
    bool Valid = false;
    Node* Instigator = nullptr;  // whose resolution created it
    std::string CreationStack;
    bool HasNullValue = false;

    const std::string& Tag() const { return _tag; }
    std::string Namespace() const;
    std::string Class() const;
    bool IsSingle() const { return Definitions.size() < 2; }
    bool IsRoot() const { return !Instigator && !CreationStack.empty(); }
    bool Instantiated() const { return Instigator || !CreationStack.empty(); }
    bool IsInterface() const;

    /// In one line: "· Shop [] <tag>" for a root with several definitions.
    std::string Name() const;
    /// A full description.
    std::string ToString() const;

   private:
    const Engine::Type* _type;
    std::string _tag;  // empty for no tag
  };

  Node::Set RootNodes;

  /// Does nothing if the key already has a node.
  void AddNode(const BindingKey& key, std::unique_ptr<Node> node);
  Node* TryGetNode(const BindingKey& key) const;
  /// Creates the node if it is missing.
  Node& GetNode(const BindingKey& key);
  /// Grouped by type, in insertion order.
  std::vector<Node*> Nodes() const;

 private:
  Engine::OrderedMap<const Engine::TypeKey*, Engine::OrderedMap<std::string, std::unique_ptr<Node>>> _bindings;
};

void Describe(Engine::EnumBuilder<DependencyGraph::ActionType>& values);

/// A tool that records a container's graph.
class IDependencyGraphProvider {
 public:
  virtual ~IDependencyGraphProvider() = default;
  virtual const DependencyGraph& Graph() const = 0;
};

/// A tool that measures the steps of a container's start-up.
class IDependencyProfiler {
 public:
  using Measurements = std::vector<std::pair<std::string, std::int64_t>>;  // by the name of the installer or service

  virtual ~IDependencyProfiler() = default;
  virtual Measurements Installations() const = 0;
  virtual Measurements Initializations() const = 0;
  virtual Measurements Creations() const = 0;
  virtual Measurements Setups() const = 0;
  virtual Measurements InjectLoads() const = 0;
  virtual Measurements Injections() const = 0;
};

}  // namespace Veltrane
