/*
 * Exercises collections of pieces: finding elements by type, observing and recycling them,
 * copying, and sending changes as bytes. Diff writes what leads from an old collection to a new
 * one, and Apply patches a collection with it, keeping objects that can be paired; Sync does the
 * same directly between two collections. The old state must therefore match what the receiver
 * holds, and is brought up to date only after the diff is made. Other tests feed in random
 * changes, damaged bytes and delegates that end a collection in the middle of a change.
 */
#include "engine/math/random.h"
#include "engine/object/failure.h"
#include "framework/extras/pooling/pooled_collection_observers.h"
#include "tests/framework/extras/test_pieces.h"
#include "tests/support/engine_test.h"

namespace Veltrane {
namespace {

using namespace TestPieces;

/// Can be created, but refuses to copy; only its plain clone is faithful.
struct Heirloom : Piece, ICloneable {
  static void Describe(Engine::TypeBuilder<Heirloom>& type) { type.Base<Piece>(); }
  // Refusing here forces a collection to fall back on Clone.
  bool Copy(const Engine::Object&) override { return false; }
  std::shared_ptr<Engine::Object> Clone() const override { return std::make_shared<Heirloom>(*this); }
};
// The int argument takes away the default constructor and there is no Clone, so a collection can
// hold one but not reproduce it: a copy leaves it out, or fails if Strict is set.
struct Unique : Piece {
  explicit Unique(int) {}
};

struct PooledCollectionTest : Testing::EngineTest {
  PooledCollectionTest() {
    RegisterCodecs(Serializer);
    RegisterCodecs(Parser);
  }
  std::string Diff(const Pieces& now, const Pieces& old) {
    std::ostringstream stream;
    SystemBinaryWriter writer(stream);
    Serializer.Serialize(now, old, writer, Flags);
    return stream.str();
  }
  void Apply(const std::string& diff, const std::shared_ptr<Pieces>& pieces) {
    BytesReader reader(diff);
    Parser.Parse(pieces, reader, Flags);
  }
  // Returns the message of what was thrown, or an empty string if the work went through, so a test
  // can compare either outcome as text.
  std::string FailureOf(const std::function<void()>& work) {
    try {
      work();
    } catch (const std::exception& error) {
      return error.what();
    }
    return "";
  }
  // Declared before Board, which keeps a pointer to it, so that the pool is destroyed after the
  // board.
  ObjectPool Pool;
  Pieces Board{&Pool};
  PooledCollectionSerializer<Piece> Serializer;
  PooledCollectionParser<Piece> Parser;
  Bitset Flags;
};

TEST_F(PooledCollectionTest, ElementsAreFoundByTypeObservedAndRecycled) {
  PooledCollectionGrouper<Piece, Pawn> pawns;
  PooledCollectionAddedObserver<Piece> added;
  PooledCollectionRemovedObserver<Piece> removed;
  EXPECT_TRUE(Board.AddDelegate(&pawns) && Board.AddDelegate(&added) && Board.AddDelegate(&removed));
  EXPECT_FALSE(Board.AddDelegate(&pawns));
  const auto pawn = Board.Add<Pawn>();
  Board.Add<Rook>();
  Board.Add<Pawn>();
  EXPECT_FALSE(Board.Add(pawn) || Board.Add(nullptr) || Board.Set(0, nullptr));
  EXPECT_EQ(Board.Get<Piece>(), pawn);
  EXPECT_EQ(pawns.Count(), 2);
  EXPECT_EQ(*pawns.begin(), pawn);

  EXPECT_EQ(Board.Remove<Pawn>(), 2);
  // Only the rook is left among the added ones: the observer of additions forgets what is removed
  // again, and the observer of removals forgets what returns, as the next pawn shows.
  EXPECT_EQ(std::tuple(pawns.Count(), added.Count(), removed.Count()), std::tuple(0, 1, 2));
  EXPECT_EQ(Board.Add<Pawn>(), pawn) << "from the pool";
  EXPECT_EQ(removed.Count(), 1);
  // The board holds a rook and a pawn here; adding it to itself must double the two and not chase
  // its own new elements.
  Board.Add(Board);
  EXPECT_EQ(Board.ToString(), "[PooledCollection<Piece>:4]");
  for (const auto& piece : Board) Board.Remove(*piece);
  EXPECT_EQ(Board.Count(), 0);
}

TEST_F(PooledCollectionTest, AClassIsFoundByItsBaseThoughNothingHasNamedIt) {
  struct Queen : Piece {
    static void Describe(Engine::TypeBuilder<Queen>& type) { type.Base<Piece>(); }
  };
  struct King : Piece {
    static void Describe(Engine::TypeBuilder<King>& type) { type.Base<Piece>(); }
  };
  struct Bishop : Piece {
    static void Describe(Engine::TypeBuilder<Bishop>& type) { type.Base<Piece>(); }
  };
  // Add, Set and AddRange each get a class of their own that no earlier call has made known, so
  // each of them has to link the class to Piece by itself.
  Board.Add(std::make_shared<Queen>());
  EXPECT_NE(Board.Get<Piece>(), nullptr);
  Board.Set(0, std::make_shared<King>());
  EXPECT_NE(Board.Get<Piece>(), nullptr);
  Board.AddRange({std::make_shared<Bishop>(), std::make_shared<Pawn>()});
  EXPECT_EQ(Board.GetAll<Piece>().size(), 3u);
}

TEST_F(PooledCollectionTest, CopiesReuseElementsAndLeaveNoBlankOrEmptyOne) {
  const auto kept = Board.Add<Pawn>();
  Board.Add<Pawn>();
  Pieces source;
  source.Add<Pawn>()->Column = 1;
  source.Add<Rook>()->Column = 2;
  source.Add(std::make_shared<Unique>(0));
  source.Add<Heirloom>()->Column = 3;
  // The first pawn takes over column 1 and stays the same object, a rook is created, the heirloom
  // is cloned and Unique is left out. That makes three elements, so the second old pawn is gone.
  Board.Copy(source);
  EXPECT_EQ(Show(Board), "P1 R2 ");
  EXPECT_EQ(Board.Get<Pawn>(), kept);
  EXPECT_EQ(Board.Get<Heirloom>()->Column, 3);
  EXPECT_EQ(Board.Count(), 3);

  Pieces strict;
  strict.Strict = source.Strict = true;
  EXPECT_EQ(FailureOf([&] { strict.Copy(source); }), "could not copy item Unique");
  // The collection started empty and keeps one element after the error, so a failed strict copy is
  // not undone.
  EXPECT_EQ(strict.Count(), 1);
  EXPECT_EQ(FailureOf([&] { source.Clone(); }), "could not clone item Unique");
}

TEST_F(PooledCollectionTest, ADelegateMayDisposeTheCollectionOrLetGoOfItAtAnyNotification) {
  struct Ender : Engine::Object, IPooledCollectionDelegate<Piece> {
    void OnAdded(const std::shared_ptr<Piece>&) override { OnRemoved(nullptr); }
    void OnRemoved(const std::shared_ptr<Piece>&) override {
      // Strikes once, after as many notifications as Countdown says have passed: 0 means the
      // first. Letting go drops the test's only reference while a method of the collection is
      // still running.
      if (Countdown-- == 0) LetsGo ? Target.reset() : Target->Dispose();
    }
    std::shared_ptr<Pieces> Target;
    bool LetsGo;
    int Countdown;
  } ender;
  Pieces source;
  source.Add<Rook>();
  source.Add<Rook>();
  const std::string diff = Diff(source, Pieces());
  const std::function<void(Pieces&)> changes[] = {
      [&](Pieces& target) { target.Copy(source); },
      [&](Pieces& target) { target.Add(source); },
      [&](Pieces& target) { Parser.Sync(target, source, &Pool); },
      [&](Pieces&) { Apply(diff, ender.Target); },
      [](Pieces& target) {
        target.AddRange({std::make_shared<Pawn>(), std::make_shared<Pawn>()});
      },
      [](Pieces& target) { target.Set(0, std::make_shared<Rook>()); },
      [](Pieces& target) { target.Remove<Pawn>(); },
      [](Pieces& target) { target.Clear(); }};
  // Each round picks an ending, a moment and a change. Round 37 lets go (37 % 2 = 1) at the fourth
  // notification (37 / 2 % 5 = 3) of the change at index 3, the applied diff.
  for (int round = 0; round < 2 * 5 * 8; ++round) {
    ender.LetsGo = round % 2;
    ender.Target = std::make_shared<Pieces>(&Pool);
    // Added before the delegate is registered, so these three do not use up the countdown.
    for (int count = 0; count < 3; ++count) ender.Target->Add<Pawn>();
    ender.Countdown = round / 2 % 5;
    ender.Target->AddDelegate(&ender);
    EXPECT_NO_THROW(changes[round / 10](*ender.Target)) << round << ": nothing is recycled twice";
    if (!ender.Target) continue;
    for (const auto& info : ender.Target->Infos()) EXPECT_TRUE(info.Item) << round;
  }
}

TEST_F(PooledCollectionTest, BlocksAreGroupedByCodeAndUncodedElementsLeftAlone) {
  Board.Add<Pawn>()->Column = 1;
  Board.Add<Rook>()->Column = 2;
  Board.Add<Heirloom>();
  Board.Add<Pawn>()->Column = 3;
  std::stringstream stream;
  SystemBinaryWriter writer(stream);
  Serializer.Serialize(Board, writer);
  // A count of 3, then for each element a four-byte length, a one-byte code and the column: 4 + 3
  // * 9 = 31 bytes. The length covers code and column, 1 + 4 = 5. The heirloom has no code and is
  // not counted. The size is passed because the zeros would otherwise end the string.
  EXPECT_EQ(stream.str(), std::string("\3\0\0\0"
                                      "\5\0\0\0\5\1\0\0\0"
                                      "\5\0\0\0\5\3\0\0\0"
                                      "\5\0\0\0\2\2\0\0\0",
                                      31));
  SystemBinaryReader reader(stream);
  const auto read = Parser.Parse(reader);
  EXPECT_EQ(Show(*read), "P1 P3 R2 ");

  std::vector<PooledCollectionSerializationInfo<Piece>> coded;
  PooledCollectionSerializationExtension::FindSerializable(
      Board, [&](const Engine::Type& type) { return Parser.FindCode(type.Id); }, coded);
  ASSERT_EQ(coded.size(), 3u);
  EXPECT_EQ(coded[0].Code, 2);

  read->Add<Heirloom>();
  // The diff from the board to nothing removes the pawns and the rook; the heirloom, which no code
  // describes, stays.
  Apply(Diff(Pieces(), Board), read);
  EXPECT_EQ(read->Count(), 1);
  // Files a rook under the type Pawn, so the serializer that belongs to the recorded type does not
  // fit the object.
  Board.Add(std::make_shared<Rook>(), &Engine::Type::Of<Pawn>());
  EXPECT_EQ(FailureOf([&] { Serializer.Serialize(Board, writer); }), "No valid serializer found");
}

TEST_F(PooledCollectionTest, RandomChangesArriveByDiffAndBySyncAndPairedObjectsStay) {
  Engine::Random random(1);
  const auto mirror = std::make_shared<Pieces>(&Pool);
  Pieces synced(&Pool), sent;
  for (int round = 0; round < 300; ++round) {
    for (int change = random.Range(0, 4); change > 0; --change) {
      // The index can equal Count, so RemoveAt is also asked for a place that does not exist.
      // Removing has two of the five numbers, just as adding has, which keeps the board small.
      const int index = random.Range(0, Board.Count() + 1), what = random.Range(0, 5);
      if (what == 0) Board.Add<Pawn>()->Column = round;
      if (what == 1) Board.Add<Rook>()->Column = round;
      if (what == 2 || what == 3) Board.RemoveAt(index);
      if (what == 4 && Board.Count() > 0) (*Board.begin())->Column = -round;
    }
    const auto pawns = std::pair(mirror->Get<Pawn>(), synced.Get<Pawn>());
    Apply(Diff(Board, sent), mirror);
    Parser.Sync(synced, Board, &Pool);
    // Comes after the diff, since the next one has to start from what mirror holds now.
    sent.Copy(Board);
    ASSERT_EQ(Show(*mirror), Show(Board));
    ASSERT_EQ(Show(synced), Show(Board));
    // Where a pawn was there before and the board still has one, the first pawn must be the same
    // object: updated, not replaced.
    ASSERT_TRUE(!pawns.first || !Board.Get<Pawn>() || pawns == std::pair(mirror->Get<Pawn>(), synced.Get<Pawn>()));
  }
}

TEST_F(PooledCollectionTest, BrokenStreamsEndInAnErrorAndRemoveNothing) {
  Board.Add<Pawn>()->Column = 1;
  Board.Add<Rook>()->Column = 2;
  // In the fourth case a whole pawn block comes first and only the rook block breaks off, one byte
  // after its code, so the error strikes when one element has already been read. Strings with
  // zeros in them carry their size.
  const std::pair<std::string, std::string> cases[] = {{"\xFF\xFF\xFF\xFF", "The element count of a diff is negative"},
                                                       {{"\1\0\0\0"
                                                         "\0\0\0\0",
                                                         8},
                                                        "An element block of length 0 has no code"},
                                                       {{"\1\0\0\0"
                                                         "\xFF\xFF\xFF\x7F\5",
                                                         9},
                                                        "An element block is cut short by the end of the stream"},
                                                       {{"\2\0\0\0"
                                                         "\6\0\0\0\5\1\1\0\0\0"
                                                         "\2\0\0\0\2\1",
                                                         20},
                                                        "Failed parsing the element with code: 2"},
                                                       {{"\1\0\0\0"
                                                         "\1\0\0\0\x09",
                                                         9},
                                                        "Failed parsing the element with code: 9"}};
  for (const auto& one : cases) {
    const auto pieces = Board.CloneCollection();
    EXPECT_EQ(FailureOf([&] { Apply(one.first, pieces); }), one.second);
    EXPECT_EQ(Show(*pieces), "P1 R2 ");
  }

  std::string heard;
  // With a handler the parser reports an element's failure instead of throwing it; the reason is
  // the cause inside the reported error.
  PooledCollectionParser<Piece> tolerant(
      [&](std::exception_ptr error) { heard = Engine::Failure(Engine::Failure(error).Cause).Message; });
  BytesReader unknown(cases[4].first);
  tolerant.Parse(Board.CloneCollection(), unknown, Flags);
  EXPECT_EQ(heard, "No valid parser found");

  // The sanitizers are the judge of these.
  const auto old = Board.CloneCollection();
  Board.Add<Pawn>();
  // Together with the new pawn this gives the diff both an added element and a changed one.
  Board.Get<Rook>()->Column = 9;
  const std::string diff = Diff(Board, *old);
  Engine::Random random(1);
  for (std::size_t at = 0; at < diff.size(); ++at) {
    // Every shorter prefix, down to the empty one, has to fail, because the count and the lengths
    // promise more.
    EXPECT_NE(FailureOf([&] { Apply(diff.substr(0, at), old->CloneCollection()); }), "");
    for (int count = 0; count < 8; ++count) {
      std::string damaged = diff;
      damaged[at] = static_cast<char>(random.Range(0, 256));
      // The outcome is ignored, since a changed byte may still form a valid diff, for instance one
      // with another column.
      FailureOf([&] { Apply(damaged, old->CloneCollection()); });
    }
  }
  TakeProblems();
}

}  // namespace
}  // namespace Veltrane
