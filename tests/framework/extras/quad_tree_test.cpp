/*
 * Tests a quadtree of moving objects. The tree takes the first object's bounds as its root, but no
 * smaller than the smallest node size, doubles the root outward when something lies beyond it,
 * splits a full node and merges sparse ones. It listens to each bird's move event, so MoveTo alone
 * is enough for later queries to find the bird in its new place. The last test compares queries
 * with a linear search after two threads have moved the birds.
 */
#include "framework/extras/collections/quad_tree.h"

#include <gtest/gtest.h>

#include <limits>
#include <thread>

#include "engine/math/random.h"
#include "engine/object/event.h"

namespace Veltrane {
namespace {

struct Bird : Engine::Object, IQuadObject {
  explicit Bird(QuadTreeRect place) : Place(place) {}
  QuadTreeRect Bounds() const override {
    const std::lock_guard guard(Lock);
    return Place;
  }
  void AddBoundsChanged(const BoundsListener& listener) override { Moved += listener; }
  void RemoveBoundsChanged(const BoundsListener& listener) override { Moved -= listener; }
  void MoveTo(QuadTreeRect place) {
    {
      const std::lock_guard guard(Lock);
      Place = place;
    }
    // Raised after the lock is released: a listener that asks for Bounds would otherwise block on
    // the same mutex.
    Moved.Raise(*this);
  }
  mutable std::mutex Lock;
  QuadTreeRect Place;
  Engine::Event<IQuadObject&> Moved;
};

// Callers may drop the result, as the tree keeps the bird alive.
std::shared_ptr<Bird> Put(QuadTree<Bird>& tree, QuadTreeRect place) {
  auto bird = std::make_shared<Bird>(place);
  tree.Insert(bird);
  return bird;
}

TEST(QuadTrees, GrowOutwardUntilAllIsInside) {
  QuadTree<Bird> tree({1, 1}, 4);
  Put(tree, {10, 10, 2, 2});
  EXPECT_EQ(tree.Root()->Bounds, QuadTreeRect(10, 10, 2, 2));
  const auto far = Put(tree, {0, 0, 1, 1});
  // Each step doubles the side towards the new bird: side 2 at 10, 4 at 8, 8 at 4, 16 at -4. Three
  // steps with four children each give the 1 + 12 = 13 nodes listed below.
  EXPECT_EQ(tree.Root()->Bounds, QuadTreeRect(-4, -4, 16, 16));
  using Direction = QuadTree<Bird>::Direction;
  const auto corner = (*tree.Root())[Direction::NW];
  EXPECT_EQ(corner->Objects(), std::vector{far.get()});
  EXPECT_EQ(corner->Parent(), tree.Root());
  EXPECT_FALSE((*corner)[static_cast<Direction>(4)]);
  EXPECT_EQ(tree.GetNodeCount(), 5);
  QuadTree<Bird>::NodeList nodes;
  tree.GetAllNodes(nodes);
  EXPECT_EQ(nodes.size(), 13u);
}

TEST(QuadTrees, SplitWhenFullAndMergeWhenSparse) {
  QuadTree<Bird> tree({1, 1}, 4);
  const auto wide = Put(tree, {0, 0, 8, 8});
  std::vector<std::shared_ptr<Bird>> birds;
  // The fifth object exceeds the limit of 4 and splits the root. The wide one fits no quarter and
  // stays there; SW covers x from 0 to 4 and y from 4 to 8, where birds 0 and 1 lie.
  for (int i = 0; i < 4; ++i) birds.push_back(Put(tree, {i * 2.0, 5, 1, 1}));
  const auto corner = (*tree.Root())[QuadTree<Bird>::Direction::SW];
  EXPECT_EQ(tree.Root()->Objects(), std::vector{wide.get()});
  EXPECT_EQ(corner->Objects(), (std::vector{birds[0].get(), birds[1].get()}));
  // Back at four objects the children are merged away, and a corner that is still held has no
  // parent any more.
  tree.Remove(*birds[3]);
  EXPECT_FALSE(tree.Root()->HasChildNodes());
  EXPECT_FALSE(corner->Parent());
  EXPECT_EQ(tree.GetObjectCount(), 4);

  for (int i = 0; i < 20; ++i) Put(tree, {0.5, 0.5, 0.1, 0.1});  // a leaf of the smallest size takes them all
  EXPECT_EQ(tree.Query({0.55, 0.55, 0, 0}).size(), 21u);
  EXPECT_EQ(tree.Query({0.6, 0.55, 1, 1}).size(), 1u);  // only touches them
}

TEST(QuadTrees, AnswerInTheOrderOfInsertionWhenAsked) {
  QuadTree<Bird> tree({1, 1}, 1, true);
  const auto a = Put(tree, {9, 9, 1, 1}), b = Put(tree, {0, 0, 1, 1}), c = Put(tree, {5, 5, 1, 1});
  std::vector<Bird*> found = {a.get()};
  const QuadTreeRect all(-100, -100, 200, 200);
  // The vector already holds one bird, which must not show up twice: the results replace the old
  // content.
  tree.QueryNonAlloc(all, found);
  EXPECT_EQ(found, (std::vector{a.get(), b.get(), c.get()}));
  b->MoveTo({50, 50, 1, 1});
  EXPECT_EQ(tree.Query({49, 49, 3, 3}), std::vector{b.get()});
  EXPECT_EQ(tree.Query(all), found);
  tree.Remove(*b);
  // A move keeps a bird's place in the order, but a removal gives it up: a, b and c had 0 to 2,
  // and b comes back as 3.
  tree.Insert(b);
  EXPECT_EQ(tree.Query(all), (std::vector{a.get(), c.get(), b.get()}));
  EXPECT_EQ(tree.GetSortOrder(*b), 3);
}

TEST(QuadTrees, RefuseWhatWouldNeverEnd) {
  EXPECT_THROW(QuadTree<Bird>({0, 1}, 4), std::invalid_argument);
  EXPECT_THROW(QuadTreeRect(0, 0, -1, 0), std::invalid_argument);
  QuadTree<Bird> tree({1, 1}, 4);
  const auto point = Put(tree, {3, 3, 0, 0});
  // A point has no size that could be doubled, so the root takes the smallest node size.
  EXPECT_EQ(tree.Root()->Bounds, QuadTreeRect(3, 3, 1, 1));
  Put(tree, {1e17, 0, 0, 0});  // far beyond where a step of the first root's size still counts
  constexpr double infinite = std::numeric_limits<double>::infinity(), most = std::numeric_limits<double>::max();
  for (const QuadTreeRect& place :
       {QuadTreeRect(infinite, 0, 1, 1), {0, std::nan(""), 1, 1}, {0, 0, infinite, 1}, {-most, 0, 1, 1}}) {
    // A refused bird must leave nothing behind, which the count of 2 at the end confirms.
    EXPECT_THROW(Put(tree, place), std::invalid_argument);
  }
  EXPECT_THROW(tree.Insert(point), std::logic_error);
  EXPECT_THROW(tree.Remove(*std::make_shared<Bird>(QuadTreeRect())), std::out_of_range);
  EXPECT_EQ(tree.GetObjectCount(), 2);
}

TEST(QuadTrees, AgreeWithAPlainSearchWhateverMoves) {
  Engine::Random random(7);
  const auto place = [&] {
    return QuadTreeRect(random.Range(-100, 100), random.Range(-100, 100), random.Range(0, 20), random.Range(0, 20));
  };
  QuadTree<Bird> tree({2, 3}, 3, true);
  std::vector<std::shared_ptr<Bird>> birds;
  for (int i = 0; i < 300; ++i) birds.push_back(Put(tree, place()));
  std::thread mover([&, own = Engine::Random(8)]() mutable {  // nobody comes or goes as listener of its birds
    for (int i = 0; i < 2000; ++i) {
      // Reaches well beyond the area of the first places, -100 to 120, so the tree may have to
      // grow while the other thread works.
      const double x = own.Range(-300, 300);
      birds[static_cast<std::size_t>(own.Range(0, 100))]->MoveTo({x, x, 1, 1});
    }
  });
  for (int i = 0; i < 1000; ++i) {
    // This thread keeps to birds 100 to 299 and the mover to 0 to 99, so no bird is handled by
    // both.
    const auto at = static_cast<std::size_t>(random.Range(100, 300));
    if (i % 3) {
      birds[at]->MoveTo(place());
    } else {
      tree.Remove(*birds[at]);
      tree.Insert(birds[at]);
    }
  }
  // The places are read without their lock from here on, so the mover has to be done.
  mover.join();
  for (int i = 0; i < 100; ++i) {
    const QuadTreeRect area = place();
    std::vector<Bird*> expected;
    for (const auto& bird : birds) {
      if (area.IntersectsWith(bird->Place)) expected.push_back(bird.get());
    }
    std::vector<Bird*> found = tree.Query(area);
    std::sort(expected.begin(), expected.end());
    std::sort(found.begin(), found.end());
    EXPECT_EQ(found, expected);
  }
}

}  // namespace
}  // namespace Veltrane
