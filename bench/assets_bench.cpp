/*
 * Times two ways of getting one picture, from a bundle or decoded from its SVG file, and then
 * frames of bending figures built in two ways. The frame benchmarks share one routine: it sets up
 * a loop, a view and a canvas, has a builder fill each figure with a chain of links, lets the
 * scene run for a while and then times single steps. The builder comes in as a function pointer,
 * so the scene around the figures stays the same and only the way of animating them differs.
 */
#include <benchmark/benchmark.h>

#include "bench/allocations.h"
#include "engine/draw/render/view.h"
#include "engine/files/asset_bundle.h"
#include "engine/frame/loop.h"
#include "engine/motion/tween.h"
#include "engine/skeleton/skeleton_graphic.h"
#include "engine/types.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/graphics/image.h"
#include "framework/assets/bundles/utility.h"

namespace Engine {
namespace {

void LoadPictureFromBundle(benchmark::State& state) {
  Loop loop;
  RegisterTypes();
  const Path file = Paths::Made() / Veltrane::Utility::GetPlatformName() / "picture_owl_png";
  // Opening is repeated along with loading, so both count. Handing on the Id keeps the calls from
  // being dropped as unused.
  for (auto _ : state) benchmark::DoNotOptimize(AssetBundle::Open(file)->Load<Picture>("picture_owl")->Pixels().Id);
}
void LoadPictureFromFile(benchmark::State& state) {
  const Path file = Paths::Content() / "bundles/picture_owl.svg";
  for (auto _ : state) benchmark::DoNotOptimize(Picture::Decode(ReadFile(file).value())->Pixels().Id);
}
BENCHMARK(LoadPictureFromBundle)->Name("picture from a bundle");
BENCHMARK(LoadPictureFromFile)->Name("picture from a bundle/from a file");

constexpr int FigureCount = 20, BoneCount = 20;
constexpr float LinkLength = 24, Bend = 15;

/// Frames with figures that are chains of links, each bending to and fro. Without a window nothing is made into pixels.
void StepFigures(benchmark::State& state, void (*build)(SceneObject& figure, const std::shared_ptr<Sprite>& link)) {
  Loop loop;
  RegisterTypes();
  View::Get().Resize(1080, 1920);
  SceneObject& screen = SceneObject::New("Screen");
  screen.AddComponent<Canvas>();
  const auto link = std::make_shared<Sprite>(std::make_shared<Picture>(32, 32, Color{1, 0.5f, 0}));
  link->Name = "link";
  for (int index = 0; index < FigureCount; ++index) {
    SceneObject& figure = SceneObject::New("Figure", &screen.Transform());
    // Figures lie 80 units apart, from -900 for the first up to 19 * 80 - 900 = 620 for the last.
    figure.Transform().SetLocalPosition({-300, static_cast<float>(index * 80 - 900)});
    build(figure, link);
  }
  // These 2.5 seconds of game time cover a whole bend to and fro, which takes 2, so the work of
  // the first frames stays out of both the times and the count.
  for (int frame = 0; frame < 150; ++frame) loop.Step(1.0 / 60);

  const std::size_t before = CountAllocations();
  for (auto _ : state) loop.Step(1.0 / 60);
  state.counters["allocations"] =
      static_cast<double>(CountAllocations() - before) / static_cast<double>(state.iterations());
}

void BuildSkeleton(SceneObject& figure, const std::shared_ptr<Sprite>& link) {
  std::string bones, slots, keys;
  for (int bone = 0; bone < BoneCount; ++bone) {
    // Bone 0 gets an empty parent and each later one names the bone before it, so bone 5 hangs on
    // "4". Every entry ends in a comma, even the last, so the parser has to accept that.
    bones += Format(R"("{0}": {{ "parent": "{1}", "position": [{2}, 0] }},)", bone, bone ? ToText(bone - 1) : "",
                    LinkLength);
    slots += Format(R"("{0}": {{ "bone": "{0}", "region": "link" }},)", bone);
    keys += Format(R"("{0}": {{ "rotation": [[0, 0], [1, {1}, "OutQuad"], [2, 0, "InQuad"]] }},)", bone, Bend);
  }
  const auto atlas = std::make_shared<Atlas>();
  atlas->Add(link);
  const std::string text = R"({ "bones": {)" + bones + R"(}, "slots": {)" + slots +
                           R"(}, "animations": { "bend": { "bones": {)" + keys + "}}}}";
  Skeleton& skeleton = figure.AddComponent<SkeletonGraphic>().Skeleton;
  skeleton.SetData(SkeletonData::Read(Json::Parse(text), atlas));
  skeleton.SetAnimation("bend", true);
}

void BuildSprites(SceneObject& figure, const std::shared_ptr<Sprite>& link) {
  Transform* parent = &figure.Transform();
  for (int bone = 0; bone < BoneCount; ++bone) {
    Image& image = SceneObject::New("Link", parent).AddComponent<Image>();
    image.Sprite = link;
    image.RectTransform().Place("center 32");
    image.RectTransform().SetAnchoredPosition({LinkLength, 0});
    // The next link becomes a child of this one, so a turn here carries along all links further
    // down the chain.
    parent = &image.Transform();
    Tween::To<&Transform::LocalAngles, &Transform::SetLocalAngles>(*parent, Vec3{0, 0, Bend}, 1)
        .SetLoops(-1, LoopType::Yoyo);
  }
}

BENCHMARK_CAPTURE(StepFigures, skeletons, &BuildSkeleton)->Name("20 skeletons of 20 bones");
BENCHMARK_CAPTURE(StepFigures, sprites, &BuildSprites)->Name("20 skeletons of 20 bones/400 sprites with tweens");

}  // namespace
}  // namespace Engine
