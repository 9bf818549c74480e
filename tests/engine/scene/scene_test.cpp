/*
 * Checks how scenes, objects and components live together: the order of hooks, destruction,
 * coroutines, transforms, templates and scene changes. Most components here append the name of a
 * hook and of their object to one shared string, which a test takes out and compares after each
 * step. Time moves only when a test asks for frames, so what happens inside a call can be told
 * from what waits for the end of a frame. Later tests let hooks destroy, move and load things
 * while the engine is in the middle of a walk, first by script and finally at random.
 */
#include "engine/scene/scene.h"

#include <functional>
#include <map>

#include "engine/files/resources.h"
#include "engine/frame/task.h"
#include "engine/math/random.h"
#include "engine/object/text.h"
#include "engine/scene/class_list.h"
#include "engine/scene/designer_event.h"
#include "tests/support/engine_test.h"

namespace Engine {
namespace {

// Shared by all witnesses of a test. The fixture empties it at the start, and reading it through
// Hooks empties it again, so each check sees only what came since the last one.
std::string hooks;

// Has no tie to Component, so finding a component by it requires a cast across to another base.
struct IMarked {
  virtual ~IMarked() = default;
};

// The described fields are the ones that templates can fill and copies carry along. The two
// operations are what a DesignerEvent in a template can call by name; Counted is left out of the
// description and stays a plain counter.
struct Witness : Component, IMarked {
  static void Describe(TypeBuilder<Witness>& type) {
    type.Base<Component>()
        .Field("title", &Witness::Title)
        .Field("other", &Witness::Other)
        .Field("button", &Witness::Button)
        .Field("spare", &Witness::Spare)
        .Field("owned", &Witness::Owned)
        .Field("pressed", &Witness::Pressed)
        .Field("chosen", &Witness::Chosen)
        .Operation("Press", &Witness::Press)
        .Operation("Choose", &Witness::Choose);
  }
  void Press() { Title += "!"; }
  void Choose(int number) { Title += std::to_string(number); }
  struct Held {  // a variable that still needs its object when it goes
    Witness& Self;
    ~Held() { Self.Say("free"); }
  };
  // Stays suspended far longer than a test lasts, so Held goes when the routine itself is
  // destroyed and not by reaching the end.
  Routine Hold() {
    const Held held{*this};
    co_yield Routine::Seconds{100};
  }
  // Has no end of its own. Starting it counts once at once, and each following frame counts once
  // more.
  Routine Count() {
    for (;;) {
      ++Counted;
      co_yield Routine::NextFrame{};
    }
  }

  std::string Title;
  Ref<Witness> Other;
  Ref<SceneObject> Button;
  std::shared_ptr<SceneObject> Spare;
  std::shared_ptr<Witness> Owned;
  DesignerEvent<> Pressed;
  DesignerEvent<int> Chosen;
  int Counted = 0;

 protected:
  // Writes for instance "wakeA " for the object A. It needs a living host, which the destructor of
  // Held relies on.
  void Say(std::string_view hook) { hooks += std::string(hook) + Host().Name + " "; }
  void OnAwake() override { Say("wake"); }
  void OnEnable() override { Say("on"); }
  void OnStart() override { Say("start"); }
  void OnUpdate() override { Say("update"); }
  void OnDisable() override { Say("off"); }
  void OnDestroy() override {
    Say("end");
    // Reads the name through the reference, so the text tells whether a neighbour in the same
    // destroyed tree could still be reached.
    if (Other) hooks += "still:" + Other->Host().Name + " ";
  }
};

struct Broken : Component {
  static void Describe(TypeBuilder<Broken>& type) { type.Base<Component>(); }
  void OnUpdate() override { throw std::runtime_error("broken"); }
};

struct WakesBefore : Witness {
  // The mark lets these components wake ahead of others when a scene is loaded, whatever their
  // place in the file.
  static void Describe(TypeBuilder<WakesBefore>& type) { type.Base<Witness>().Mark(WakesFirst()); }
};

/// Does in its hooks what a test tells it to.
struct Unruly : Witness {
  static void Describe(TypeBuilder<Unruly>& type) { type.Base<Witness>(); }
  // Static, so it outlives a single test and is cleared by the fixture. A key such as "off1" joins
  // hook and object name. Handlers often capture locals by reference and must not be called after
  // those are gone.
  static inline std::map<std::string, std::function<void(Unruly&)>> Does;  // by hook and name of the object
  void Do(std::string_view hook) {
    if (const auto found = Does.find(std::string(hook) + Host().Name); found != Does.end()) found->second(*this);
  }
  // Here the script runs before the hook is noted; in the other three it runs after. This decides
  // the expected texts: whatever a wake handler causes appears ahead of "wake" itself.
  void OnAwake() override { Do("wake"), Witness::OnAwake(); }
  void OnEnable() override { Witness::OnEnable(), Do("on"); }
  void OnDisable() override { Witness::OnDisable(), Do("off"); }
  void OnDestroy() override { Witness::OnDestroy(), Do("end"); }
};

/// Its objects have a kind of transform of their own.
struct Placed : Component {
  struct Place : Engine::Transform {
    static void Describe(TypeBuilder<Place>& type) { type.Base<Engine::Transform>(); }
  };
  static void Describe(TypeBuilder<Placed>& type) { type.Base<Component>(); }
  // Adding this component makes the object exchange its transform for one of this type.
  const Type* TransformKind() const override { return &Type::Of<Place>(); }
};

struct Twin : Component {
  static void Describe(TypeBuilder<Twin>& type) { type.Base<Component>(); }
};
struct OtherTwin : Component {
  // The given name ends in Twin as well, so the short name fits two classes and a template has to
  // write the full one.
  static void Describe(TypeBuilder<OtherTwin>& type) { type.Name("Other.Twin").Base<Component>(); }
};

struct SceneTest : Testing::EngineTest {
  SceneTest() {
    hooks.clear();
    // Makes the classes known by name, as scenes and templates refer to them only in text.
    Type::Of<Witness>();
    Type::Of<WakesBefore>();
    Type::Of<Unruly>();
    Type::Of<Twin>();
    Type::Of<OtherTwin>();
  }
  ~SceneTest() override {
    Loop = nullptr;
    Unruly::Does.clear();
  }
  std::string Hooks() { return std::exchange(hooks, ""); }
};

TEST_F(SceneTest, AComponentLivesInThisOrder) {
  SceneObject& parent = SceneObject::New("P");
  SceneObject& object = SceneObject::New("A", &parent.Transform());
  object.AddComponent<Witness>();
  EXPECT_EQ(Hooks(), "wakeA onA ") << "inside the call that adds it";
  Frames(2);
  // Start comes once, right before the first update, and not inside the call that added the
  // component.
  EXPECT_EQ(Hooks(), "startA updateA updateA ");
  parent.SetActive(false);
  // Repeating the same state calls no hook: there is one "offA". Switching on again brings "onA"
  // without a second wake or start.
  parent.SetActive(false);
  Frames(1);
  parent.SetActive(true);
  Frames(1);
  EXPECT_EQ(Hooks(), "offA onA updateA ");

  SceneObject& sleeper = SceneObject::New("S");
  sleeper.SetActive(false);
  // On an inactive object even waking is put off. It happens inside the SetActive call below,
  // followed at once by "on".
  sleeper.AddComponent<Witness>();
  Frames(1);
  Hooks();
  sleeper.SetActive(true);
  // Only marks the parent. A below it still gets its update in the coming frame before "offA
  // endA".
  Destroy(&parent);
  EXPECT_EQ(Hooks(), "wakeS onS ");
  Frames(1);
  EXPECT_EQ(Hooks(), "startS updateA updateS offA endA ") << "destruction takes effect at the end of the frame";
}

TEST_F(SceneTest, ReferencesHoldUntilAllHooksOfADestroyedTreeHaveRun) {
  SceneObject& top = SceneObject::New("T");
  auto& one = SceneObject::New("1", &top.Transform()).AddComponent<Witness>();
  auto& two = SceneObject::New("2", &top.Transform()).AddComponent<Witness>();
  // Each refers to the other, so whichever ends first, one of them would find nothing if objects
  // were released one by one.
  one.Other = &two;
  two.Other = &one;
  const Ref<Witness> reference = &one;
  one.StartCoroutine(one.Count());
  Hooks();
  DestroyNow(&top);
  // The whole tree is switched off before the first end hook runs, and both end hooks still see
  // their neighbour. Only afterwards does the outside reference read as none.
  EXPECT_EQ(Hooks(), "off1 off2 end1 still:2 end2 still:1 ");
  EXPECT_FALSE(reference);
  // The endless routine went with its component.
  EXPECT_EQ(Routines::Get().Count(), 0u);
  Frames(1);
  EXPECT_EQ(Hooks(), "");
  auto& three = SceneObject::New("3").AddComponent<Witness>();
  three.StartCoroutine(three.Hold());
  Destroy(&three.Host());
  Frames(1);
  // The routine is released after the end hook, while the component and its host still exist; the
  // destructor of its local needs both to write "free3".
  EXPECT_EQ(Hooks(), "wake3 on3 start3 update3 off3 end3 free3 ");
}

TEST_F(SceneTest, AFailingHookStopsNobody) {
  SceneObject& object = SceneObject::New("A");
  // Added first, so that its exception comes before the witness beside it has its turn.
  object.AddComponent<Broken>();
  object.AddComponent<Witness>();
  Hooks();
  Frames(1);
  EXPECT_EQ(Hooks(), "startA updateA ");
  EXPECT_EQ(TakeProblems(), std::vector<std::string>{"runtime_error: broken [Broken at Untitled/A]"});
}

TEST_F(SceneTest, RoutinesOfAComponentEndWhenItsObjectIsSwitchedOff) {
  SceneObject& object = SceneObject::New("A");
  auto& witness = object.AddComponent<Witness>();
  witness.StartCoroutine(witness.Count());
  Frames(2);
  object.SetActive(false);
  Frames(2);
  // One count at the start and two from the frames make 3. The two frames while switched off add
  // nothing, and switching off has ended the routine. The new one counts at once and in one frame,
  // which gives 5.
  EXPECT_EQ(witness.Counted, 3);
  witness.StartCoroutine(witness.Count());  // allowed on an inactive object
  Frames(1);
  EXPECT_EQ(witness.Counted, 5);
}

TEST_F(SceneTest, HooksMayChangeTheTreeTheyAreCalledFrom) {
  SceneObject& safe = SceneObject::New("safe");
  SceneObject& top = SceneObject::New("T");
  for (const char* name : {"1", "2", "3"}) SceneObject::New(name, &top.Transform()).AddComponent<Unruly>();
  SceneObject& two = top.Transform().Child(1).Host();
  // Object 2 carries two components, so that one can go while the other still waits for its hook.
  two.AddComponent<Witness>();
  Unruly::Does = {{"off1", [&](Unruly& actor) { actor.Transform().SetParent(&safe.Transform()); }},
                  {"off2", [](Unruly& actor) { DestroyNow(&actor); }}};
  Hooks();
  top.SetActive(false);
  // Object 1 moves below an active parent in the middle of the walk and is switched on again. On
  // object 2 the Unruly ends itself right after its "off", without a second one; the Witness
  // beside it still gets its own, and then 3 follows.
  EXPECT_EQ(Hooks(), "off1 on1 off2 end2 off2 off3 ") << "nobody is left out because another one goes";
  EXPECT_TRUE(safe.Transform().Child(0).Host().IsActive());

  SceneObject& woken = SceneObject::New("W");
  // Enabling from within the wake hook neither runs the enable hook early nor runs it twice.
  Unruly::Does = {{"wakeW", [](Unruly& actor) { actor.SetEnabled(true); }}};
  woken.AddComponent<Unruly>();
  EXPECT_EQ(Hooks(), "wakeW onW ") << "enabled only when it is awake";
}

TEST_F(SceneTest, WhatIsDestroyedStaysTogether) {
  SceneObject& safe = SceneObject::New("safe");
  SceneObject& top = SceneObject::New("T");
  SceneObject::New("1", &top.Transform()).AddComponent<Unruly>();
  SceneObject::New("2", &top.Transform()).AddComponent<Unruly>();
  // The first end hook tries to move both children out and to destroy itself once more. Neither
  // has an effect: each end hook runs once and nothing arrives below the other parent.
  Unruly::Does = {{"end1", [&](Unruly& actor) {
                     for (const char* name : {"1", "2"}) top.Transform().Find(name)->SetParent(&safe.Transform());
                     DestroyNow(&actor);
                   }}};
  Hooks();
  DestroyNow(&top);
  EXPECT_EQ(Hooks(), "off1 off2 end1 end2 ");
  EXPECT_EQ(safe.Transform().ChildCount(), 0u);
}

TEST_F(SceneTest, WhatIsMadeBelowADestroyedObjectGoesWithIt) {
  SceneObject& spark = SceneObject::New("spark");
  SceneObject& top = SceneObject::New("T");
  top.AddComponent<Unruly>();
  Ref<SceneObject> made, copied;
  // Makes one object and copies another below a parent that is already ending. Both must be gone
  // after that frame, although one was given a later time of its own.
  Unruly::Does = {{"endT", [&](Unruly& actor) {
                     made = &SceneObject::New("made", &actor.Transform());
                     copied = &Instantiate(spark, &actor.Transform());
                     Destroy(made.Get(), 0.1f);
                   }}};
  Destroy(&top);
  Frames();
  EXPECT_FALSE(made || copied);
  // Lets the delayed destruction fall due for an object that no longer exists.
  Pass(0.2);
}

TEST_F(SceneTest, ANewKindOfTransformTakesThePlaceOfTheFormer) {
  SceneObject& parent = SceneObject::New("P");
  Transform& child = SceneObject::New("C", &parent.Transform()).Transform();
  // Watches the old transform without keeping it alive.
  const std::weak_ptr<Object> former = parent.Transform().weak_from_this();
  // Asks for the place once before the exchange, so that a place remembered from the old parent
  // would show up below.
  EXPECT_EQ(child.Position(), Vec3());
  parent.AddComponent<Placed>();
  EXPECT_FALSE(former.expired()) << "it may be in the middle of a call";
  parent.Transform().SetLocalPosition({10, 0});
  EXPECT_EQ(child.Position(), Vec3(10, 0));
  Frames(2);
  EXPECT_TRUE(former.expired());
}

TEST_F(SceneTest, ACopiedComponentIsGivenBackWhateverItsHooksDo) {
  SceneObject& object = SceneObject::New("A");
  object.AddComponent<Unruly>();
  auto& wanted = object.AddComponent<Witness>();
  wanted.Title = "wanted";
  // Copying a component copies its whole object, and the Unruly of that copy destroys itself on
  // waking. The call must still return the Witness of the copy and not a component found by a
  // position that has shifted.
  Unruly::Does = {{"wakeA(Clone)", [](Unruly& actor) { DestroyNow(&actor); }}};
  EXPECT_EQ(Instantiate(wanted).Title, "wanted");
}

TEST_F(SceneTest, ComponentsAreFoundByClassAndInterface) {
  SceneObject& top = SceneObject::New("T");
  SceneObject& off = SceneObject::New("off", &top.Transform());
  auto& hidden = off.AddComponent<Witness>();
  off.SetActive(false);
  auto& shown = SceneObject::New("on", &top.Transform()).AddComponent<Witness>();
  // The hidden one comes first among the children but is inactive, so it is passed over unless the
  // argument asks for inactive ones too. The cast compares interface pointers with interface
  // pointers.
  EXPECT_EQ(top.GetComponentInChildren<IMarked>(), static_cast<IMarked*>(&shown));
  EXPECT_EQ(top.GetComponentInChildren<IMarked>(true), static_cast<IMarked*>(&hidden));
  EXPECT_EQ(top.GetComponentsInChildren<Witness>(true).size(), 2u);
  // The search upwards begins with the object itself, so its own transform is found and not that
  // of the parent.
  EXPECT_EQ(shown.Host().GetComponentInParent<Transform>(), &shown.Transform());
  EXPECT_EQ(Scenes::Get().FindComponents<Witness>().size(), 1u);
  EXPECT_EQ(Scenes::Get().FindObject("on"), &shown.Host());
  // Need looks at the object alone and takes no account of its being inactive.
  EXPECT_EQ(&off.Need<IMarked>(), &hidden);
  try {
    top.Need<Witness>();
    ADD_FAILURE();
  } catch (const std::logic_error& error) {
    EXPECT_STREQ(error.what(), "Untitled/T needs a Witness");
  }
}

TEST_F(SceneTest, APlaceIsKeptAcrossParents) {
  SceneObject& parent = SceneObject::New("P");
  parent.Transform().SetLocalPosition({10, 0});
  parent.Transform().SetLocalAngles({0, 0, 90});
  parent.Transform().SetLocalScale({2, 2, 1});
  Transform& child = SceneObject::New("C").Transform();
  child.SetLocalPosition({10, 4});
  // Keeps the world place by computing new local values. The offset from the parent is (0, 4);
  // turned back by 90 degrees it is (4, 0), and halved by the scale (2, 0). The angle is 0 - 90,
  // given as 270, and the scale 1 / 2.
  child.SetParent(&parent.Transform());
  EXPECT_NEAR(Distance(child.Position(), Vec3(10, 4)), 0, 1e-5);
  EXPECT_NEAR(Distance(child.LocalPosition(), Vec3(2, 0)), 0, 1e-5);
  EXPECT_NEAR(child.LocalAngles().Z, 270, 1e-3);
  EXPECT_NEAR(child.LocalScale().X, 0.5, 1e-5);
  parent.Transform().SetLocalPosition({0, 0});
  EXPECT_NEAR(Distance(child.Position(), Vec3(0, 4)), 0, 1e-5);
  // With false the local values stay and the world place changes: local (2, 0) without a parent is
  // (2, 0) in the world.
  child.SetParent(nullptr, false);
  EXPECT_NEAR(Distance(child.Position(), Vec3(2, 0)), 0, 1e-5);
  // The new parent is a child of the object itself, which would close a circle.
  EXPECT_THROW(parent.Transform().SetParent(&SceneObject::New("G", &parent.Transform()).Transform()),
               std::invalid_argument);
}

TEST_F(SceneTest, APlaceSurvivesManyTurnsAndAParentWithoutSize) {
  Transform& parent = SceneObject::New("P").Transform();
  Transform& child = SceneObject::New("C").Transform();
  const Rotation step = Rotation::FromAngles({0.1f, 0.2f, 0.7f});
  // Each product adds a little rounding error. Unless that is corrected on the way, the rotation
  // would begin to stretch or shrink what it turns. The child stands at the origin, so the
  // distance below is the length of a turned unit vector.
  for (int i = 0; i < 1000000; ++i) child.SetLocalRotation(child.LocalRotation() * step);
  EXPECT_NEAR(Distance(child.ToWorld({1, 0, 0}), Vec3()), 1, 1e-5);
  child.SetLocalPosition({3, 4});
  parent.SetLocalScale({0, 0, 1});
  // A size of zero cannot be divided out, so no local values could keep the world place. The local
  // position and scale are left as they were and count again once the parent has grown.
  child.SetParent(&parent);  // a popup that is about to grow
  parent.SetLocalScale({1, 1, 1});
  EXPECT_EQ(child.LocalPosition(), Vec3(3, 4));
  EXPECT_EQ(child.LocalScale(), Vec3(1, 1, 1));
}

TEST_F(SceneTest, ATemplateIsReadCopiedAndBound) {
  Content("templates/ui/button.json",
          R"({ "Witness": { "title": "plain" }, "/Label": { "position": [1, 2], "Witness": {} } })");
  // A key with a slash names a child, and a dot behind it leads to a field or component of a child
  // that the used template brings along. "@" refers to something inside this template, "@/"
  // starting from its root, while a plain name such as "ui/button" means another template.
  Content("templates/popup.json", R"({
    "layer": 5,
    "Witness": { "title": "popup", "other": "@Panel/Ok", "button": "ui/button", "spare": "ui/button" },
    "/Panel": {
      "active": false, "rotation": 90,
      "/Ok": { "use": "ui/button",
        "Witness": { "title": "ok", "pressed": "@/Witness.Press",
                     "chosen": [ "@/Witness.Choose", { "call": "@/Witness.Choose", "with": 7 } ] },
        "/Label.scale": 2, "/Label.Witness": { "title": "deep" } } } })");
  const auto file = Resources::Get().Load<SceneObject>("popup");
  ASSERT_TRUE(file);
  EXPECT_EQ(Hooks(), "") << "nothing in a template wakes";
  SceneObject& popup = Instantiate(*file);
  EXPECT_EQ(popup.Name, "popup(Clone)");
  EXPECT_EQ(popup.Layer, 5);
  auto* witness = popup.GetComponent<Witness>();
  Witness* ok = witness->Other.Get();
  ASSERT_TRUE(ok);
  // The reference was written inside the template, so in the copy it must lead to the copied child
  // and not back into the template.
  EXPECT_EQ(&ok->Transform().Root(), &popup.Transform());
  EXPECT_EQ(ok->Title, "ok");
  EXPECT_EQ(ok->Transform().Find("Label")->LocalPosition(), Vec3(1, 2));
  EXPECT_EQ(ok->Transform().Find("Label")->LocalScale(), Vec3(2, 2, 2));
  EXPECT_EQ(ok->Transform().Find("Label")->Host().GetComponent<Witness>()->Title, "deep");
  // Both fields name another template and get that very object, not a copy of it. Loading the same
  // name again gives the same object.
  EXPECT_EQ(witness->Button, Resources::Get().Load<SceneObject>("ui/button").get());
  EXPECT_EQ(witness->Spare, Resources::Get().Load<SceneObject>("ui/button"));
  // The button has no turn of its own; the 90 degrees come from Panel.
  EXPECT_NEAR(ok->Transform().Angles().Z, 90, 1e-3);

  // This handler is added by code, beside the call that the template lists. Clear removes the
  // former and keeps the latter: the popup gets two exclamation marks, the button one.
  ok->Pressed += Method<&Witness::Press>(ok);
  ok->Pressed.Raise();
  ok->Pressed.Clear();
  ok->Pressed.Raise();
  // The first listed call passes on the 3 of the event, the second its own fixed 7, which appends
  // "37".
  ok->Chosen.Raise(3);
  EXPECT_EQ(witness->Title, "popup!!37");
  EXPECT_EQ(ok->Title, "ok!");
  EXPECT_EQ(Instantiate(*witness).Title, "popup!!37") << "living objects are copied as they are";
}

struct Baseless : Component {
  static void Describe(TypeBuilder<Baseless>&) {}
};

struct Careless : Component {
  static void Describe(TypeBuilder<Careless>& type) { type.Base<Component>(); }
  void OnStart() override { Other->Play(); }
  // The co_return cannot be reached, but it makes this function a coroutine, so the exception is
  // kept in the task instead of reaching the caller.
  Task<> Buy() {
    throw std::runtime_error("sold out");
    co_return;
  }
  void Play() {}
  Ref<Careless> Other;
};

TEST_F(SceneTest, SlipsAreLoggedWithTheirPlaceAndTheGameGoesOn) {
  // Gives the scene a name, which then begins the place in the logged message.
  Scenes::Get().SetActive(Scenes::Get().Create("home"));
  auto& careless = SceneObject::New("Ok", &SceneObject::New("Panel").Transform()).AddComponent<Careless>();
  Frames();
  (void)careless.Buy();
  EXPECT_EQ(TakeProblems(), (std::vector<std::string>{"logic_error: A Ref<Engine.Careless> is null: it was never set, "
                                                      "or its object is destroyed [Careless at home/Panel/Ok]",
                                                      "A task that nobody awaited failed: runtime_error: sold out"}));

  Event<> event;
  int calls = 0;
  // The handler is tied to the life of the component. The raise after its destruction does not
  // call it and also drops it from the event, hence one call and an empty event.
  event += Tied(&careless, [&] { ++calls; });
  event.Raise();
  DestroyNow(&careless);
  event.Raise();
  EXPECT_EQ(calls, 1);
  EXPECT_TRUE(event.IsEmpty());
}

TEST_F(SceneTest, MistakesInTemplatesNameFilePlaceAndReason) {
  EXPECT_THROW(ListClasses<Baseless>(), std::logic_error);
  // Each row holds the text of a template and the end of the message it must cause. Line breaks in
  // the texts put the mistake on a certain line, so that the reported line is tested as well.
  const struct {
    const char* Text;
    const char* Problem;
  } cases[] = {
      {"{\n\"Witness\": { \"name\": 1 } }", ", line 2: Witness: Witness has no \"name\""},
      {"{\n\"size\": 1 }", ", line 2: an object has no \"size\""},
      {"{ \"/A\": {\n\"use\": \"nowhere\" } }", ", line 2: there is no template \"nowhere\""},
      {"{ \"/A\": { \"Witness\": {\n\"other\": \"@B\" } } }",
       ", line 2: A: Witness: other: there is no Witness \"@B\""},
      {"{ \"Witness\": {\n\"pressed\": \"@Witness.Jump\" } }",
       ", line 2: Witness: pressed: calls: Witness has no operation \"Jump\""},
      {"{\n\"Witnes\": {} }",
       ", line 2: there is no component Witnes: list it in its folder's types.cpp, move it out of extras/, or write "
       "\"/Witnes\" for a child"},
      {"{ \"Baseless\": {} }", ", line 1: Baseless is not described as a Component: see its type.Base<...>()"},
      {"{ \"/A\": { \"/B\": {} }, \"/A/B\": {\n\"use\": \"x\" } }",
       ", line 2: B is there already, so it cannot use another template"},
      {"{ \"/A\": 3 }", ", line 1: the child A is written as an object"},
      {"{ \"/Witness\": {}, \"Witness\": { \"pressed\": \"@Witness.Press\" } }",
       ", line 1: Witness: pressed: calls: target: Witness is both a child and a component: write Engine.Witness for "
       "the component"},
      {"{ \"/A\": { \"layer\":\n\"x\" } }", ", line 2: A: layer: expected a number, found \"x\""},
      {"{ \"A\": }", ": line 1, column 8: Expected a value, found '}'"},
      {"{ \"/A\": {},\n\"/A\": {} }", ", line 2: \"/A\" stands here twice"},
      {"{ \"/A\": {},\n\"/A/B.Witness\": {} }", ", line 2: there is no B to change"},
      {"{ \"Witness\": { \"owned\":\n\"ui/button\" } }",
       ", line 2: Witness: owned: a Witness goes with its template: hold it as a Ref"},
      {"{ \"Twin\": {} }", ", line 1: Twin may be Engine.Twin or Other.Twin: write the full name"},
      {"{ \"Witness\": {\n\"pressed\": \"@Witness.Choose\" } }",
       ", line 2: Witness: pressed: Witness.Choose needs a value that its event does not give: write it as \"with\""},
      {"{ \"/A\": {\n\"use\": \"wrong\" } }", ", line 2: \"wrong\" uses this template itself"},
  };
  for (const auto& one : cases) {
    Content("templates/wrong.json", one.Text);
    // Loaded twice on purpose: a failed template must not log its mistake again each time someone
    // asks for it.
    Resources::Get().Load<SceneObject>("wrong");
    Resources::Get().Load<SceneObject>("wrong");
    const auto problems = TakeProblems();
    ASSERT_EQ(problems.size(), 1u) << "said once";
    // Compares the end only, since the path may begin with a folder that the test does not fix.
    EXPECT_TRUE(problems[0].ends_with(std::string("templates/wrong.json") + one.Problem)) << problems[0];
  }
}

TEST_F(SceneTest, ABrokenFileIsToldOfOnceHoweverManyReferToIt) {
  Content("templates/broken.json", "{ \"A\": }");
  Content("templates/derived.json", R"({ "use": "broken", "Witness": {} })");
  // The broken file is reached on three ways: through derived, as a child and as a field. One
  // message is expected, and the rest of this template still loads.
  Content(
      "templates/user.json",
      R"({ "/A": { "use": "derived" }, "/B": { "use": "broken" }, "Witness": { "button": "broken", "title": "fine" } })");
  const auto user = Resources::Get().Load<SceneObject>("user");
  ASSERT_TRUE(user);
  EXPECT_EQ(user->GetComponent<Witness>()->Title, "fine");
  EXPECT_EQ(TakeProblems().size(), 1u);
}

TEST_F(SceneTest, ScenesReplaceEachOtherAndMarkedObjectsStay) {
  Content("scenes/order.json", R"(["first", "second"])");
  Content("scenes/first.json", R"({ "/A": { "Witness": { "other": "@/B" } }, "/B": { "WakesBefore": {} } })");
  Content("scenes/second.json", R"({ "/C": { "Witness": {} } })");
  Scenes& scenes = Scenes::Get();
  std::string names;
  const Event<const std::string&, const std::string&>::Handler onChange = [&](auto& from, auto& to) {
    names += from + ">" + to + " ";
  };
  scenes.ActiveChanged += onChange;
  // The index counts in order.json, so 0 is "first".
  ASSERT_TRUE(scenes.Load(0));
  // B wakes first although A stands before it in the file. Each component gets its wake and its
  // enable hook as a pair before the next one has its turn.
  EXPECT_EQ(Hooks(), "wakeB onB wakeA onA ");
  scenes.KeepAcrossLoads(*scenes.FindObject("A"));

  const auto loading = scenes.LoadAsync("second");
  // Holds the load just short of its end: it stays at 0.9 for as many frames as pass, and the old
  // scene goes on running.
  loading->AllowSceneActivation = false;
  Frames(3);
  EXPECT_FALSE(loading->IsDone());
  EXPECT_FLOAT_EQ(loading->Progress(), 0.9f);
  Hooks();
  loading->AllowSceneActivation = true;
  Frames(1);
  EXPECT_TRUE(loading->IsDone());
  // The old scene ends before the new one wakes. A was kept, so it has no "off" and no second
  // start, and it is updated together with C.
  EXPECT_EQ(Hooks(), "offB endB wakeC onC startC updateA updateC ");
  EXPECT_TRUE(scenes.Load("first", LoadSceneMode::Additive));
  EXPECT_TRUE(scenes.Load("first", LoadSceneMode::Additive));
  // The same scene may be open twice: these are "second" and two of "first". The object that was
  // kept does not add to the count.
  EXPECT_EQ(scenes.Loaded().size(), 3u);
  scenes.UnloadAsync("first");
  // Asks by the same name while the first unloading is still under way, so it must not pick the
  // scene that is already going.
  const auto unloading = scenes.UnloadAsync("first");  // the other one
  Frames(2);
  EXPECT_TRUE(unloading->IsDone());
  EXPECT_EQ(scenes.Loaded().size(), 1u);
  // Adding scenes beside the active one does not change which is active, so those loads leave no
  // trace here.
  EXPECT_EQ(names, ">first first>second ");
  EXPECT_FALSE(scenes.Load("third"));
  EXPECT_EQ(TakeProblems().size(), 1u);
}

TEST_F(SceneTest, AnyHookMayLoadTheNextScene) {
  for (const char* name : {"A", "B", "C", "D"}) {
    // Format turns each doubled brace into one, which leaves an object with an Unruly under the
    // given name.
    Content("scenes/" + std::string(name) + ".json", Format(R"({{ "/{0}": {{ "Unruly": {{}} }} }})", name));
  }
  Scenes& scenes = Scenes::Get();
  std::string changes, loaded;
  scenes.ActiveChanged += [&](auto&, auto& to) { changes += to; };
  scenes.SceneLoaded += [&](Scene& scene, LoadSceneMode) { loaded += scene.Name; };
  const auto load = [](const char* name) { return [name](Unruly&) { Scenes::Get().Load(name); }; };
  // Loading B from the wake hook of A removes A before its own load has finished.
  Unruly::Does = {{"wakeA", load("B")}, {"endB", load("C")}};
  scenes.Load("A");
  EXPECT_EQ(scenes.Active().Name, "B");
  EXPECT_EQ(changes + loaded, "BB") << "nobody hears of a scene that is gone already";
  // A ends without "off" because it was not enabled yet. "wakeA" comes last since it is noted only
  // when the handler, with the whole load of B inside it, has returned.
  EXPECT_EQ(Hooks(), "endA wakeB onB wakeA ");
  scenes.Load("D");  // B's end loads C meanwhile
  // The outer call wins: C, loaded while B was ending, is replaced again, and one scene remains.
  EXPECT_EQ(scenes.Active().Name, "D");
  EXPECT_EQ(scenes.Loaded().size(), 1u);
  Unruly::Does = {{"endD", load("C")}};
  DestroyNow(scenes.FindObject("D"));
  EXPECT_EQ(scenes.Active().Name, "C");

  SceneObject& top = SceneObject::New("T");
  for (const char* name : {"1", "2"}) SceneObject::New(name, &top.Transform()).AddComponent<Unruly>();
  // While T is being destroyed, the first child replaces the scene and the second cuts itself
  // loose from T. The second leaves in time, as no end hook has run yet, but its former scene no
  // longer exists.
  Unruly::Does = {{"off1", load("D")}, {"off2", [](Unruly& unruly) { unruly.Transform().SetParent(nullptr); }}};
  DestroyNow(&top);
  EXPECT_TRUE(scenes.FindObject("2")) << "who leaves a scene that is gone comes into the new one";
}

/// Does anything to anyone, in any hook.
struct Wild : Component {
  static void Describe(TypeBuilder<Wild>& type) { type.Base<Component>(); }
  // Seeded by the test, so a failing run can be repeated from its number.
  static inline Random Dice{0};
  // Bounds the actions of one run. Each action may call more hooks, which act in turn, so without
  // a limit this could go on without end.
  static inline int Left = 0;
  // Runs is 1 while the component is enabled and 0 otherwise; the other two count hooks that may
  // come once at most.
  int Awakes = 0, Runs = 0, Ends = 0;
  // A component that was awake must have had its end hook, and one that stayed asleep must have
  // had none.
  ~Wild() override { EXPECT_TRUE(Awakes == Ends && Runs == 0) << "gone without a word"; }

  void Act() {
    // The upper bound is excluded, so the dice give 0, 1 or 2 and one call in three goes on to
    // act.
    if (Left <= 0 || Dice.Range(0, 3)) return;
    --Left;
    Scenes& scenes = Scenes::Get();
    const auto all = scenes.FindComponents<Engine::Transform>(true);
    // Inactive objects are included. The list is taken once, so a later pick may be an object that
    // has been destroyed meanwhile, or the same one twice.
    const auto any = [&]() -> SceneObject& {
      return all.empty() ? Host() : all[static_cast<std::size_t>(Dice.Range(0, static_cast<int>(all.size())))]->Host();
    };
    SceneObject &one = any(), &other = any();
    switch (Dice.Range(0, 14)) {
      case 0:
        SceneObject::New("n", &one.Transform()).AddComponent<Wild>();
        break;
      case 1:
        one.AddComponent<Wild>();
        break;
      case 2:
        one.SetActive(!one.IsActiveSelf());
        break;
      case 3:
        SetEnabled(!IsEnabled());
        break;
      case 4:
        // Moving an object below its own descendant would be refused with an exception, so that
        // case is left out.
        if (!other.Transform().IsBelow(one.Transform())) one.Transform().SetParent(&other.Transform());
        break;
      case 5:
        one.Transform().SetParent(nullptr);
        break;
      case 6:
        Destroy(&one);
        break;
      case 7:
        DestroyNow(&one);
        break;
      case 8:
        DestroyNow(this);
        break;
      case 9:
        // A copy takes everything below the object along, so repeated copies could double the tree
        // again and again. The limit stops that.
        if (all.size() < 200) Instantiate(one, other.IsDestroyed() ? nullptr : &other.Transform());
        break;
      case 10:
        one.AddComponent<Placed>();
        break;
      case 11:
        if (!Dice.Range(0, 5)) scenes.Load("wild");
        break;
      case 12:
        scenes.KeepAcrossLoads(one);
        break;
      case 13:
        StartCoroutine(Acts());
        break;
    }
  }
  Routine Acts() {
    for (;;) {
      Act();
      co_yield Routine::NextFrame{};
    }
  }
  // The caller works out isDue and updates the counters before Act runs. Act may call further
  // hooks of the same component, and these must already find the new state.
  void Hook(const char* name, bool isDue) {
    EXPECT_TRUE(isDue && !IsDestroyed()) << name;
    Act();
  }
  void OnAwake() override { Hook("awake", Awakes++ + Runs + Ends == 0); }
  // The counter goes up only if the component is awake. The sum is zero when it is neither enabled
  // already nor ended, so being enabled again after a disable is allowed.
  void OnEnable() override { Hook("enable", Awakes == 1 && Runs++ + Ends == 0); }
  void OnStart() override { Hook("start", Runs == 1); }
  void OnUpdate() override { Hook("update", Runs == 1); }
  void OnDisable() override { Hook("disable", Runs-- == 1); }
  // Must follow the disable hook: Runs has to be back at 0, and a second end would find Ends at 1.
  void OnDestroy() override { Hook("destroy", Awakes == 1 && Ends++ + Runs == 0); }
};

TEST_F(SceneTest, HooksThatDoAnythingBreakNothing) {
  Content("scenes/wild.json", R"({ "/A": { "Wild": {}, "/B": { "Wild": {} } }, "/C": { "Wild": {} } })");
  Type::Of<Wild>();
  for (std::uint32_t seed = 0; seed < 100; ++seed) {
    SCOPED_TRACE(seed);
    Wild::Dice.Seed(seed);
    Wild::Left = 300;
    Scenes::Get().Load("wild");
    Frames(20);
    // Stops further actions, so that the checks below look at a scene at rest.
    Wild::Left = 0;
    for (const Transform* one : Scenes::Get().FindComponents<Transform>()) {
      EXPECT_TRUE(one->Host().IsActive() && !one->Host().IsDestroyed());
      // An active object below an inactive parent would mean that a change during a walk left the
      // tree half switched.
      EXPECT_TRUE(!one->Parent() || one->Parent()->Host().IsActive());
    }
    // Later seeds would start from what the failed one left behind.
    if (HasFailure()) break;
  }
}

TEST_F(SceneTest, AllPartsAreThereWhenTheGameEnds) {
  SceneObject::New("A").AddComponent<Unruly>();
  Scenes* const scenes = &Scenes::Get();
  std::string seen;
  // Runs while the game is being taken down. Scenes must be the one from before and not made anew,
  // and making and destroying an object must still work.
  Unruly::Does = {{"endA", [&](Unruly& actor) {
                     seen += &Scenes::Get() == scenes ? "same" : "another";
                     Destroy(&SceneObject::New("late", &actor.Transform()));
                   }}};
  // Ends the game here and not in the fixture, because the handler writes to locals of this test.
  Loop = nullptr;
  EXPECT_EQ(seen, "same");
}

}  // namespace
}  // namespace Engine
