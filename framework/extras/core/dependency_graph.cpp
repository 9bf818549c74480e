/*
 * Stores one node for each pair of service type and tag, and describes nodes as text for
 * diagnosis. GetNode looks a key up, adds a node if there is none and returns the stored one. The
 * graph owns its nodes through unique_ptr, so raw pointers to them stay valid while the graph
 * lives, however many nodes are added. The links, the history and the creation data are public
 * members for the recording tool to fill.
 */
#include "framework/extras/core/dependency_graph.h"

#include "engine/object/text.h"
#include "engine/object/type.h"

namespace Veltrane {

using Engine::Format, Engine::ToText;

namespace {

// Serves as the type of an invalid node, so that _type is never null and Class() works there too.
struct UndefinedType {};

const Engine::Type& TypeOf(const Engine::TypeKey& key) {
  key.Name();  // registers the type
  return *Engine::Type::Find(std::type_index(key.Info()));
}

std::string Lines(std::string_view title, const DependencyGraph::Node::Set& nodes) {
  std::string lines = Format("{0}\n", title);
  for (const DependencyGraph::Node* node : nodes) lines += node->Class() + "\n";
  return lines;
}

}  // namespace

void Describe(Engine::EnumBuilder<DependencyGraph::ActionType>& values) {
  using enum DependencyGraph::ActionType;
  values.Values<Bind, Bound, Lookup, Aliased, Resolve, Create, Setup, Remove>();
}

std::string DependencyGraph::HistoryAction::ToString() const {
  return Format("{0} {1} on {2}", ToText(Action), Data, ToText(Phase));
}

DependencyGraph::Node::Node() : _type(&Engine::Type::Of<UndefinedType>()) {}
DependencyGraph::Node::Node(const BindingKey& key)
    : Valid(true), _type(&TypeOf(*key.Type)), _tag(key.Tag.value_or("")) {}

std::string DependencyGraph::Node::Class() const {
  return std::string(_type->ShortName());
}

std::string DependencyGraph::Node::Namespace() const {
  const std::size_t length = _type->Name.size() - _type->ShortName().size();
  // The length counts the dot before the short name: "Veltrane.Shop" gives 13 - 4 = 9, cut to 8
  // characters. Without the test for 0, the subtraction would wrap around and the whole name would
  // be returned.
  return _type->Name.substr(0, length == 0 ? 0 : length - 1);
}

bool DependencyGraph::Node::IsInterface() const {
  return _type->IsAbstract && !_type->Address;
}

std::string DependencyGraph::Node::Name() const {
  return (IsRoot() ? "· " : "") + Class() + (IsSingle() ? "" : " []") + (_tag.empty() ? "" : Format(" <{0}>", _tag));
}

// Linked nodes are written by class name only, so nodes that refer to each other cannot cause
// endless recursion.
std::string DependencyGraph::Node::ToString() const {
  std::string history;
  for (const HistoryAction& action : History) history += action.ToString() + "\n";
  return Format("##########\n{0}\n{1}\n{2}\nSingle: {3}\n\n", Class(), _tag, Namespace(), IsSingle()) +
         Format("Creation:\nRoot: {0}\nInstantiated: {1}\nNull Values: {2}\nInstigator: {3}\n{4}\n\n", IsRoot(),
                Instantiated(), HasNullValue, Instigator ? Instigator->Class() : "<none>", CreationStack) +
         "History:\n" + history + "\n" + Lines("Dependencies:", Outcoming) + "\n" + Lines("Needed for;", Incoming) +
         "\n" + Lines("Implements:", Implements) + "\n" + Lines("Aliases:", Aliases) + "\n" +
         Lines("Defines:", Definitions) + "##########\n";
}

void DependencyGraph::AddNode(const BindingKey& key, std::unique_ptr<Node> node) {
  // A key without a tag and one with an empty tag share a node. The lookup makes an empty slot for
  // a new key; a taken slot keeps its node, and the one passed in is destroyed.
  std::unique_ptr<Node>& stored = _bindings[key.Type][key.Tag.value_or("")];
  if (!stored) stored = std::move(node);
}

DependencyGraph::Node* DependencyGraph::TryGetNode(const BindingKey& key) const {
  const auto* tags = _bindings.Find(key.Type);
  const auto* node = tags ? tags->Find(key.Tag.value_or("")) : nullptr;
  return node ? node->get() : nullptr;
}

DependencyGraph::Node& DependencyGraph::GetNode(const BindingKey& key) {
  if (Node* known = TryGetNode(key)) return *known;
  AddNode(key, std::make_unique<Node>(key));
  return *TryGetNode(key);
}

std::vector<DependencyGraph::Node*> DependencyGraph::Nodes() const {
  std::vector<Node*> nodes;
  for (const auto& [type, tags] : _bindings) {
    for (const auto& [tag, node] : tags) nodes.push_back(node.get());
  }
  return nodes;
}

}  // namespace Veltrane
