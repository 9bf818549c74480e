/*
 * Checks how a model finds its taker, first among plain factories and then among views in a scene.
 * The family asks its members in order and lets the first fitting one create. The view factory
 * offers the model to the views below a parent in order, shows the one that accepts and hides the
 * others. The fakes make that order visible: one puts its name into the result, the other counts
 * how often it was asked.
 */
#include "framework/extras/util/generic_factory.h"
#include "framework/util/factories/view_factory.h"
#include "tests/support/engine_test.h"

namespace Veltrane {
namespace {

using FactoriesTest = Testing::EngineTest;

struct Multiplier : IGenericFactory<int, std::string> {
  Multiplier(int divisor, std::string name) : Divisor(divisor), Name(std::move(name)) {}
  bool SupportsModel(const int& model) const override { return model % Divisor == 0; }
  std::string Create(const int& model) override { return Name + std::to_string(model / Divisor); }
  int Divisor;
  std::string Name;
};

TEST_F(FactoriesTest, AFamilyLeavesAModelToItsFirstFittingMember) {
  const auto three = std::make_shared<Multiplier>(3, "three*");
  // 6 fits both members, so "three*2" shows that order decides; the second would give "two*3". 4 %
  // 3 is 1, so 4 passes on to the second.
  FamilyGenericFactory<int, std::string> family({three, std::make_shared<Multiplier>(2, "two*"), three});
  EXPECT_EQ(family.CreateMultiple({6, 4}), (std::vector<std::string>{"three*2", "two*2"}));
  EXPECT_FALSE(family.SupportsModel(5));
  EXPECT_THROW(family.Create(5), std::logic_error);
  EXPECT_THROW(family.Add(nullptr), std::invalid_argument);
}

struct NumberView : Engine::Component {
  static void Describe(Engine::TypeBuilder<NumberView>& type) { type.Base<Component>(); }
  int Digits = 1;
  int Asked = 0;
};
struct NumberViewFactory : BaseViewFactory<int, NumberView> {
  bool TryLoad(const int& model, NumberView& view) override {
    ++view.Asked;
    return static_cast<int>(std::to_string(model).size()) == view.Digits;
  }
};

TEST_F(FactoriesTest, OnlyTheFirstViewThatTakesTheModelIsShown) {
  Engine::SceneObject& parent = Engine::SceneObject::New("Views");
  std::vector<NumberView*> views;
  for (int digits = 1; digits <= 3; ++digits) {
    views.push_back(&Engine::SceneObject::New("View", &parent.Transform()).AddComponent<NumberView>());
    views.back()->Digits = digits;
    // One view starts out active, so Setup has to hide a view as well as show another.
    views.back()->Host().SetActive(digits == 1);
  }
  const auto shown = [&] {
    std::string text;
    for (const NumberView* view : views) text += view->Host().IsActive() ? "x" : "-";
    return text;
  };
  NumberViewFactory factory;
  EXPECT_TRUE(factory.Setup(25, parent));
  EXPECT_EQ(shown(), "-x-");
  EXPECT_EQ(views[2]->Asked, 0);
  EXPECT_FALSE(factory.Setup(2500, parent.Transform()));
  EXPECT_EQ(shown(), "---");

  // A configurer's list replaces the search among the children: while it is empty, even the
  // one-digit view is not found for 2.
  auto& configurer = parent.AddComponent<ViewFactoryConfigurer>();
  EXPECT_FALSE(factory.Setup(2, parent));
  configurer.Views = {views[2], views[0]};
  EXPECT_TRUE(factory.Setup(2, parent));
  EXPECT_EQ(shown(), "x--");
}

TEST_F(FactoriesTest, AViewKeepsTheViewsInsideIt) {
  Engine::SceneObject& parent = Engine::SceneObject::New("Views");
  const auto add = [](Engine::SceneObject& below, int digits) -> NumberView& {
    auto& view = Engine::SceneObject::New("View", &below.Transform()).AddComponent<NumberView>();
    view.Digits = digits;
    return view;
  };
  // Were inner a candidate of its own, 25 would hide it, and 2 would stop at it and leave other
  // hidden.
  const NumberView &outer = add(parent, 2), &inner = add(outer.Host(), 1), &other = add(parent, 1);
  NumberViewFactory factory;
  EXPECT_TRUE(factory.Setup(25, parent));
  EXPECT_TRUE(inner.Host().IsActive());
  EXPECT_TRUE(factory.Setup(2, parent));
  EXPECT_TRUE(other.Host().IsActive());
}

}  // namespace
}  // namespace Veltrane
