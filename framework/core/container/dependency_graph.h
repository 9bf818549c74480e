#pragma once

#include <algorithm>
#include <memory>
#include <string>
#include <vector>

#include "engine/object/ordered_map.h"
#include "framework/core/container/contracts.h"

namespace Veltrane {

/// What a container holds, as a picture for developers: which services there are, who needs whom, and what became of
/// each. A tool fills it from the container's listeners; the game itself has none.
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
    /// Others of the same graph, each once.
    struct Set : std::vector<Node*> {
      void Add(Node& node) {
        if (std::find(begin(), end(), &node) == end()) push_back(&node);
      }
    };

    Node();  // of an undefined type, and not valid
    explicit Node(const BindingKey& key);

    Set Incoming;   // those that need this one
    Set Outcoming;  // those that this one needs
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
    /// All there is to say.
    std::string ToString() const;

   private:
    const Engine::Type* _type;
    std::string _tag;  // none and "" are the same here
  };

  Node::Set RootNodes;

  /// Keeps the node that a key has already.
  void AddNode(const BindingKey& key, std::unique_ptr<Node> node);
  Node* TryGetNode(const BindingKey& key) const;
  /// Makes one when there is none.
  Node& GetNode(const BindingKey& key);
  /// Type by type, in the order in which they came.
  std::vector<Node*> Nodes() const;

 private:
  Engine::OrderedMap<const Engine::TypeKey*, Engine::OrderedMap<std::string, std::unique_ptr<Node>>> _bindings;
};

void Describe(Engine::EnumBuilder<DependencyGraph::ActionType>& values);

}  // namespace Veltrane
