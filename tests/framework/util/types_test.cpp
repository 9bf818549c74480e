/*
 * Checks how described types are read and changed at run time: fields and methods found by name,
 * marked fields rewritten by an observer, texts of enum values, and the JSON form of references
 * and containers. The small classes register their members in Describe, and the tests reach
 * private state through those names. The coins and the look-up counter are globals that
 * CoinReference consults, so the test that resolves references fills, resets and clears them
 * itself.
 */
#include "engine/object/record.h"
#include "framework/extras/collections/reorderable_list.h"
#include "framework/extras/util/member_attribute_configuration.h"
#include "framework/extras/util/simulateable.h"
#include "framework/util/collections/enjin_serialized_dictionary.h"
#include "framework/util/collections/identified_item_reference.h"
#include "framework/util/types/enum_utils.h"
#include "framework/util/types/reflection.h"
#include "tests/support/engine_test.h"

namespace Veltrane {
namespace {

using Engine::ReadRecord, Engine::WriteRecord;
using TypesTest = Testing::EngineTest;

// Video is 1 and Clip is 2, so Both is 1 | 2 | 4 = 7, a value with a bit that no other one has.
enum class Ad { None, Video, Clip, Both = Video | Clip | 4 };
void Describe(Engine::EnumBuilder<Ad>& values) {
  using enum Ad;
  // None is listed without a text, Both is not listed at all, and two values share a text so that
  // the way back from text to value has a tie to settle.
  values.Values<None>().Value<Video>("film").Value<Clip>("film");
}

struct Part : Engine::Object {
  static void Describe(Engine::TypeBuilder<Part>&) {}
};
struct Wheel : Part {
  static void Describe(Engine::TypeBuilder<Wheel>& type) { type.Base<Part>(); }
};

// A mark attached to fields. Marks are compared by value, which is what lets two fields with the
// same ending share one observer.
struct Loud {
  bool operator==(const Loud&) const = default;
  std::string Ending;
};

class Vehicle {
 public:
  static void Describe(Engine::TypeBuilder<Vehicle>& type) {
    type.Field("_name", &Vehicle::_name).Field("_any", &Vehicle::_any);
  }

 protected:
  std::string _name = "bike";
  std::shared_ptr<Part> _any;
};
class Bike : public Vehicle {
 public:
  static void Describe(Engine::TypeBuilder<Bike>& type) {
    // Naming the base makes the inherited _name and _any reachable through a Bike as well.
    type.Base<Vehicle>()
        .Field("_front", &Bike::_front)
        .Field("_call", &Bike::_call, Loud{"!"})
        .Field("_bell", &Bike::_bell, Loud{"!"})
        .Field("_weight", &Bike::_weight)
        .Operation("Ring", &Bike::Ring)
        .Operation("Ride", &Bike::Ride);
  }

 private:
  // Fails on purpose, to show how an exception from a method called by name is reported.
  void Ring() { throw std::runtime_error("no bell"); }
  void Ride(const std::string& where) { _name = where; }
  std::shared_ptr<Wheel> _front;
  std::string _call = "hey", _bell = "ring";
  float _weight = 12.5f;
};

TEST_F(TypesTest, MembersAreFoundByTheirDescription) {
  std::string names;
  // A class's own fields come before those of its base, in the order of their description,
  // although Describe names the base first.
  for (const auto* field : Reflection::GetSerializeFieldsIn(Engine::Type::Of<Bike>())) names += field->Name + " ";
  EXPECT_EQ(names, "_front _call _bell _weight _name _any ");
  const auto parts = Reflection::GetSerializeFieldsOfType<Part>(Engine::Type::Of<Bike>());
  ASSERT_EQ(parts.size(), 1u);  // a field of exactly that class does not count
  EXPECT_EQ(parts[0]->Name, "_front");

  Bike bike;
  Reflection::CallPrivateVoidMethod(bike, "Ride", std::string("tandem"));
  EXPECT_EQ(*Reflection::GetPrivateField<std::string>(bike, "_name"), "tandem");
  Reflection::SetPrivateField(bike, "_name", std::string("trike"));
  EXPECT_EQ(*Reflection::GetPrivateField<std::string>(bike, "_name"), "trike");
  // Reading asks for the exact type of the field, whereas writing, as seen below, converts where
  // it can.
  EXPECT_THROW(Reflection::GetPrivateField<int>(bike, "_name"), std::bad_cast);

  // What the field or the argument can hold is enough.
  Reflection::SetPrivateField(bike, "_name", "unicycle");
  EXPECT_EQ(*Reflection::GetPrivateField<std::string>(bike, "_name"), "unicycle");
  Reflection::SetPrivateField(bike, "_weight", 5);
  EXPECT_EQ(*Reflection::GetPrivateField<float>(bike, "_weight"), 5);
  Reflection::CallPrivateVoidMethod(bike, "Ride", "trailer");
  EXPECT_EQ(*Reflection::GetPrivateField<std::string>(bike, "_name"), "trailer");
  // A value that cannot be converted throws to the caller and is not logged, so the list of
  // problems is still empty afterwards.
  EXPECT_THROW(Reflection::SetPrivateField(bike, "_weight", "heavy"), std::invalid_argument);
  EXPECT_TRUE(TakeProblems().empty());

  // Unlike the failed conversion, an unknown field, a method that throws and an unfitting argument
  // are logged and do not reach the caller. Ride exists, but with a number it counts as not found,
  // because the argument takes part in the search.
  Reflection::SetPrivateField(bike, "_lamp", 1);
  Reflection::CallPrivateVoidMethod(bike, "Ring");
  Reflection::CallPrivateVoidMethod(bike, "Ride", 5);
  EXPECT_EQ(TakeProblems(),
            (std::vector<std::string>{
                "AdminPanel Error. No '_lamp` field in class Veltrane.Bike",
                "AdminPanel Error. Error invoking 'Ring` method in class Veltrane.Bike. Cause: runtime_error: no bell",
                "AdminPanel Error. Error invoking 'Ride` method in class Veltrane.Bike. Cause: invalid_argument: "
                "Private method "
                "not found"}));
}

TEST_F(TypesTest, MarkedMembersAreRewrittenByTheirObserver) {
  struct Shouter : BaseMemberAttributeObserver<std::string, Loud> {
    explicit Shouter(int* copies) : Copies(copies) {}
    // A copy takes over the pointer to the counter, so clones of clones would still count in the
    // same place.
    std::shared_ptr<IMemberAttributeObserver<Loud>> Clone() const override {
      ++*Copies;
      return std::make_shared<Shouter>(*this);
    }
    std::string ApplyType(const std::string& value, const Loud& mark) override { return value + mark.Ending; }
    int* Copies;
  };
  int copies = 0;
  MemberAttributeConfiguration<Loud> marks;
  Bike bike;
  // Without an observer there is nothing to apply the marks with, and that is an error even before
  // any field is looked at.
  EXPECT_THROW(marks.Apply(bike), std::logic_error);
  // The registered observer serves as a pattern: it is cloned for the mark "!", and that clone
  // turns "hey" into "hey!" and "ring" into "ring!".
  marks.AddObserver(std::make_shared<Shouter>(&copies));
  marks.Apply(bike);
  EXPECT_EQ(*Reflection::GetPrivateField<std::string>(bike, "_call"), "hey!");
  EXPECT_EQ(*Reflection::GetPrivateField<std::string>(bike, "_bell"), "ring!");
  EXPECT_EQ(copies, 1);  // equal marks share an observer
}

TEST_F(TypesTest, EnumerationsHaveDescriptions) {
  EXPECT_EQ(EnumUtils::GetDescription(Ad::Clip), "film");
  // A value without a text and a value that is not listed both give the fallback, here "?" twice.
  EXPECT_EQ(EnumUtils::GetDescription(Ad::None, "?") + EnumUtils::GetDescription(Ad::Both, "?"), "??");
  // Of the two values with this text the first one listed wins. Case matters: "Film" matches
  // nothing and gives None.
  EXPECT_EQ(EnumUtils::FromDescription<Ad>("film"), Ad::Video);
  EXPECT_EQ(EnumUtils::FromDescription<Ad>("Film"), Ad::None);
}

TEST_F(TypesTest, TheNextEventOfAllIsTheEarliestOneThereIs) {
  struct Item : ISimulateable {
    explicit Item(std::int64_t time) : Time(time) {}
    void Simulate(std::int64_t) override {}
    std::int64_t KeyTimestamp() const override { return Time; }
    std::int64_t Time;
  };
  // A timestamp of 0 means that no event is due, so it is left out of the minimum: 0, 50, 20, 0
  // gives 20, and 0 comes back when there is nothing else.
  Item never(0), late(50), soon(20);
  EXPECT_EQ(SimulateableUtils::KeyTimestamp({&never, &late, &soon, &never}), 20);
  EXPECT_EQ(SimulateableUtils::KeyTimestamp({&never, &never}), 0);
}

// ---------------------------------------------------------------- what files hold

struct Money : Engine::Object, IIdentifiedItem {
  explicit Money(std::string id) : Id(std::move(id)) {}
  std::string GetId() const override { return Id; }
  std::string Id;
};
std::vector<std::shared_ptr<Money>> coins;
int lookUps = 0;

struct CoinReference : IdentifiedItemReference<Money> {
  using IdentifiedItemReference::IdentifiedItemReference;

 protected:
  // Counts each search, which lets the test tell a remembered item from one searched anew. The
  // pointer does not own the coin; an unknown id gives null.
  Money* GetItem(const std::string& id) const override {
    ++lookUps;
    for (const auto& coin : coins) {
      if (coin->Id == id) return coin.get();
    }
    return nullptr;
  }
};

struct Purse {
  static void Describe(Engine::TypeBuilder<Purse>& type) {
    // Records are written in this order, whatever the order was in the text they were read from.
    type.Field("favourite", &Purse::Favourite).Field("amounts", &Purse::Amounts).Field("history", &Purse::History);
  }
  CoinReference Favourite;
  EnjinSerializedDictionary<CoinReference, int> Amounts;
  ReorderableList<int> History;
};

TEST_F(TypesTest, ReferencesFindTheirItemOnceAndAgainWhenItIsGone) {
  coins = {std::make_shared<Money>("gold")};
  lookUps = 0;
  // A reference can be made from an item or from an id, and two are equal if their ids are.
  CoinReference gold(coins[0].get()), silver("silver");
  EXPECT_EQ(gold, CoinReference("gold"));
  EXPECT_TRUE(CoinReference::IsNullOrEmpty(nullptr));
  // The cast selects the constructor that takes an item. A reference to no item counts as empty,
  // just like a null pointer to a reference.
  const CoinReference none(static_cast<const Money*>(nullptr));
  EXPECT_TRUE(CoinReference::IsNullOrEmpty(&none));

  EXPECT_EQ(gold.Get(), coins[0].get());
  EXPECT_EQ(gold.Get(), coins[0].get());
  // Two calls cost one look-up, as the item found is remembered.
  EXPECT_EQ(lookUps, 1);
  EXPECT_EQ(silver.Get(), nullptr);
  coins.push_back(std::make_shared<Money>("silver"));
  EXPECT_EQ(silver.Get(), coins[1].get());  // a failed look-up is not remembered

  // Keeps the replaced coin alive, so that gold goes on answering with the one it remembers.
  const auto old = coins[0];
  coins[0] = std::make_shared<Money>("gold");
  EXPECT_EQ(gold.Get(), old.get());
  CoinReference copy(gold);
  EXPECT_EQ(copy.Get(), coins[0].get());  // it has the id only
  // Assignment hands over the id as well, not the old coin that gold still remembers.
  copy = gold;
  EXPECT_EQ(copy.Get(), coins[0].get());
  // Reading a record makes the reference forget its item even if the id stays the same.
  ReadRecord(gold, R"({"_id": "gold"})");
  EXPECT_EQ(gold.Get(), coins[0].get());
  coins[0] = std::make_shared<Money>("gold");  // the item it knew is freed
  EXPECT_EQ(gold.Get(), coins[0].get());
  coins.clear();
}

TEST_F(TypesTest, ContainersKeepTheirStoredForm) {
  Purse purse;
  // The third key repeats "a", so its value 3 replaces the 1 while "a" keeps the first place. The
  // fourth key has no value and is dropped. A reference may be read from a plain string, but is
  // written as an object with an _id.
  ReadRecord(purse, R"({"favourite": "gold", "history": {"_internal": [3, 4]},
                        "amounts": {"keyData": [{"_id": "a"}, {"_id": "b"}, {"_id": "a"}, {"_id": "c"}], "valueData": [1, 2, 3]}})");
  EXPECT_EQ(WriteRecord(purse),
            R"({"favourite":{"_id":"gold"},"amounts":{"keyData":[{"_id":"a"},{"_id":"b"}],"valueData":[3,2]},)"
            R"("history":{"_internal":[3,4]}})");
}

}  // namespace
}  // namespace Veltrane
