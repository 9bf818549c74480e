/*
 * Tests skeletons read from JSON and a text atlas, from the values of single keys up to pixels on
 * the screen. The helper at the top turns both texts into skeleton data with one red and one blue
 * page, and the fixture builds from it an arm of two bones. One test steps a Skeleton by hand and
 * compares numbers, the next lets the frame loop move it and compares colors. The last two check
 * the messages for broken input and keep pictures of the shipped skeletons.
 */
#include "engine/draw/render/view.h"
#include "engine/object/record.h"
#include "engine/skeleton/skeleton_atlas.h"
#include "engine/skeleton/skeleton_graphic.h"
#include "tests/support/ui_test.h"

namespace Engine {
namespace {

/// Pages are plain squares of 100 pixels.
std::shared_ptr<SkeletonData> Read(const std::string& json, const std::string& atlas) {
  // Any other name gives null, which the case with the page "green" below needs to get its
  // message.
  const auto findPage = [](std::string_view name) -> std::shared_ptr<Picture> {
    if (name != "red" && name != "blue") return nullptr;
    return std::make_shared<Picture>(100, 100, name == "red" ? Color{1, 0, 0} : Color{0, 0, 1});
  };
  return SkeletonData::Read(Json::Parse(json), ReadSkeletonAtlas(atlas, findPage));
}

// The view has a fixed size because the drawing test computes its pixels from the middle of 225 x
// 487, which is 112, 243.
struct SkeletonTest : Testing::UiTest {
  SkeletonTest() { View::Get().Resize(225, 487); }
  static std::shared_ptr<SkeletonData> Arm() {
    // The text names "hand" before its parent, yet the tests find "arm" as bone 0 and "hand" as
    // bone 1. The two regions lie on pages of different colors, so a change of region shows as a
    // change from red to blue.
    return Read(R"({ "bones": { "hand": { "parent": "arm", "position": [300, 0] }, "arm": {} },
      "slots": { "hand": { "bone": "hand", "region": "fist" } },
      "animations": {
        "raise": { "bones": { "arm": { "rotation": [[0, 0], [1, 90, "InQuad"]] } }, "slots": { "hand": { "region": [[0, "fist"], [0.9, "palm"]] } } },
        "reach": { "bones": { "hand": { "position": [[0, [100, 0]], [2, [500, 0]]], "scale": [[0, 3]] } },
                   "slots": { "hand": { "color": [[0, "#FFFFFF00"]] } } } } })",
                "page red\nfist 0 0 100 100\n\n# another\npage blue\npalm  0 0 100 100\n");
  }
};

TEST_F(SkeletonTest, KeysAreEasedLoopedAndMixed) {
  Skeleton skeleton;
  skeleton.SetData(Arm());
  // Both return a copy of the bone as it is at the time of the call, so they must be called again
  // after each update.
  const auto arm = [&] { return skeleton.Pose().Bones[0]; };
  const auto hand = [&] { return skeleton.Pose().Bones[1]; };
  EXPECT_FALSE(skeleton.SetAnimation("dance", false));
  skeleton.SetAnimation("raise", false);
  skeleton.Update(0.5f);
  // Half of the second, eased by InQuad, is 0.5 * 0.5 = 0.25, and a quarter of 90 degrees is 22.5.
  EXPECT_FLOAT_EQ(arm().Rotation, 22.5f);
  // Far beyond the last key an animation that does not loop holds its end: the arm stays at 90
  // degrees and carries the hand from (300, 0) to (0, 300).
  skeleton.Update(5);
  EXPECT_NEAR(skeleton.BoneMatrix(1).Origin.Y, 300, 0.01);

  // Mixed in over one second, "reach" has half its weight after 0.5 seconds. Its own position is
  // then 100 + 400 * 0.25 = 200, the scale goes half-way from 1 to 3 and alpha half-way from 1 to
  // 0.
  skeleton.SetAnimation("reach", true, 1);
  skeleton.Update(0.5f);
  EXPECT_FLOAT_EQ(arm().Rotation, 45);      // back to its setup value
  EXPECT_FLOAT_EQ(hand().Position.X, 250);  // between 300 and 200
  EXPECT_FLOAT_EQ(hand().Scale.Y, 2);
  EXPECT_FLOAT_EQ(skeleton.Pose().Slots[0].Color.A, 0.5f);
  // The time is now 2.5, which in a loop of 2 seconds is 0.5 again; the mix is over, so the 200
  // comes through unmixed.
  skeleton.Update(2);
  EXPECT_FLOAT_EQ(hand().Position.X, 200);

  // This ends the animation as well: had "reach" gone on, the hand would be at 400 one second
  // later.
  skeleton.SetToSetupPose();
  skeleton.Update(1);
  EXPECT_FLOAT_EQ(hand().Position.X, 300);
}

TEST_F(SkeletonTest, ItIsDrawnWhereItsBonesAre) {
  Show(R"({ "/Arm": { "SkeletonGraphic": {} } })");
  Skeleton& skeleton = Find<SkeletonGraphic>("Arm").Skeleton;
  skeleton.SetData(Arm());
  // Five units of the skeleton make one pixel here, counted from the middle of the view: (300, 0)
  // is read at pixel 172, 243. A positive y lies below the middle.
  const auto at = [](int x, int y) { return View::Get().Capture()->Pixel(112 + x / 5, 243 + y / 5); };
  Frames(2);
  EXPECT_EQ(at(300, 0), (Color{1, 0, 0}));
  skeleton.SetAnimation("raise", false);
  // Long enough to pass both the change to "palm" at 0.9 and the last rotation key at 1.
  Pass(1.1);
  EXPECT_NE(at(300, 0), (Color{1, 0, 0}));
  EXPECT_EQ(at(0, 300), (Color{0, 0, 1}));
}

TEST_F(SkeletonTest, AMistakeSaysWhatAndWhere) {
  const auto with = [](const std::string& more) { return R"({"bones": {"a": {}},)" + ("\n" + more) + "}"; };
  const auto keys = [&](const std::string& list) {
    return with(R"("animations": {"x": {"bones": {"a": {"rotation": )" + list + "}}}}");
  };
  const std::string cases[][3] = {
      {R"({"bones": {"a": {"parent": "b"}, "b": {"parent": "a"}}})", "",
       "1: the parents of the bone \"a\" form a circle"},
      {R"({"bones": {"a": {"parent": "b"}, "b": {"parent": "c"}}})", "", "1: there is no bone \"c\""},
      {with(R"("slots": {"s": {"bone": "b"}})"), "", "2: there is no bone \"b\""},
      {with(R"("slots": {"s": {"bone": "a", "region": "r"}})"), "", "2: there is no region \"r\""},
      {with(R"("slot": {})"), "", "2: there is no field \"slot\""},
      {keys("[[1, 0], [0.5, 0]]"), "", "2: keys must be in order of time, from 0 on"},
      {keys("[[1]]"), "", "2: a key is [time, value] or [time, value, ease]"},
      {keys("[[1, 0, 99]]"), "", "2: expected one of Linear, InSine"},
      {"{}", "page green", "1: there is no picture for the page \"green\""},
      {"{}", "r 0 0 1 1", "1: the region \"r\" stands before the first page"},
      {"{}", "page red\nr 50 0 51 1", "2: the region \"r\" is no area of its page of 100 x 100"}};
  // Only the beginning of a message is compared, so a case may leave out its tail, such as the
  // rest of the list of eases. An exception of another type is not caught and fails the test.
  for (const auto& [json, atlas, expected] : cases) {
    try {
      Read(json, atlas);
      ADD_FAILURE() << "accepted: " << expected;
    } catch (const RecordError& error) {
      EXPECT_EQ(Format("{0}: {1}", error.Line, error.what()).substr(0, expected.size()), expected);
    }
  }
}

// For the eye: the lock at five moments of opening, half-way back to "idle", and the placeholder.
TEST_F(SkeletonTest, TheShippedSkeletonsPlay) {
  std::string figures;
  // Two columns at -270 and 270, three rows at 850, 290 and -270. Index 3, for example, stands at
  // 270, 290. The doubled braces are single ones after Format.
  for (int index = 0; index < 6; ++index) {
    figures +=
        Format(R"("/{0}": {{ "rect": "center 0 {1},{2}", "SkeletonGraphic": {{ "skeleton": "skeletons/padlock" }} }},)",
               index, index % 2 * 540 - 270, 850 - index / 2 * 560);
  }
  Show(R"({ "Image": { "color": "skyBottom" },)" + figures + R"("/Plain": { "rect": "center 0 0,-850",
    "SkeletonGraphic": { "skeleton": "skeletons/placeholder", "animation": "idle", "loop": true } } })");
  int index = 0;
  for (const float time : {0.0f, 0.45f, 0.68f, 0.85f, 1.2f, 1.2f}) {
    Skeleton& skeleton = Find<SkeletonGraphic>(ToText(index++)).Skeleton;
    ASSERT_TRUE(skeleton.SetAnimation("openning", false));
    skeleton.Update(time);
  }
  // The sixth figure has been brought to 1.2 seconds like the fifth; half a second of a one-second
  // mix then leaves it between both animations.
  Skeleton& mixed = Find<SkeletonGraphic>("5").Skeleton;
  ASSERT_TRUE(mixed.SetAnimation("idle", true, 1));
  mixed.Update(0.5f);
  // Time stands still from here on, so that the frames drawn for the pictures do not move the
  // poses set above.
  Time::SetScale(0);
  KeepAtAllSizes("skeletons");
}

}  // namespace
}  // namespace Engine
