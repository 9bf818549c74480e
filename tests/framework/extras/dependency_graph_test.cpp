/*
 * Builds a graph of two nodes by hand and compares their names and the full report, character by
 * character. Nodes are found by type and tag, and the links, stack and history that the report
 * prints are filled in directly.
 */
#include "framework/extras/core/dependency_graph.h"

#include <gtest/gtest.h>

namespace Veltrane {
namespace {

class IShop {
 public:
  virtual ~IShop() = default;
  virtual void Open() = 0;
};
struct Shop : Engine::Object {};

TEST(DependencyGraphs, TellWhatBecameOfAService) {
  DependencyGraph graph;
  using Action = DependencyGraph::ActionType;
  // Both references are used to the end, so adding a node must not move the earlier ones.
  DependencyGraph::Node& shop = graph.GetNode(BindingKey::Create<Shop>("x"));
  DependencyGraph::Node& face = graph.GetNode(BindingKey::Create<IShop>());
  EXPECT_EQ(&graph.GetNode(BindingKey::Create<IShop>("")), &face);  // no tag and the empty one are the same here
  // Looking up an unknown key creates nothing, so the graph still has two nodes.
  EXPECT_EQ(graph.TryGetNode(BindingKey::Create<Shop>()), nullptr);
  EXPECT_EQ(graph.Nodes(), (std::vector{&shop, &face}));
  EXPECT_TRUE(face.IsInterface() && !shop.IsInterface());

  // The second round adds nothing: each definition is listed once, in the order of its first
  // addition.
  for (int i = 0; i < 2; ++i) {
    shop.Definitions.Add(face);
    shop.Definitions.Add(shop);
  }
  shop.Instigator = &face;
  EXPECT_EQ(shop.Name(), "Shop [] <x>");
  face.CreationStack = "main";
  EXPECT_EQ(face.Name(), "· IShop");
  // The empty last field leaves the double space in "Bind  on Override".
  shop.History.push_back({InstallationPhase::Override, Action::Bind, ""});
  EXPECT_EQ(shop.ToString(),
            "##########\nShop\nx\nVeltrane\nSingle: False\n\n"
            "Creation:\nRoot: False\nInstantiated: True\nNull Values: False\nInstigator: IShop\n\n\n"
            "History:\nBind  on Override\n\nDependencies:\n\nNeeded for;\n\nImplements:\n\nAliases:\n\n"
            "Defines:\nIShop\nShop\n##########\n");
  EXPECT_EQ(DependencyGraph::Node().Name(), "UndefinedType");
}

}  // namespace
}  // namespace Veltrane
