/*
 * Loads the palette of named colours and registers the engine's classes along with their readers.
 * RegisterTypes does it all in one pass: the palette first, then the basic scene and sound
 * classes, animation and particles, the interface and finally the skeletons.
 */
#include "engine/types.h"

#include "engine/draw/sprite.h"
#include "engine/files/resources.h"
#include "engine/math/palette.h"
#include "engine/motion/animation/animation_player.h"
#include "engine/motion/animation/animator.h"
#include "engine/motion/animation/tween_animation.h"
#include "engine/motion/particles/particle_system.h"
#include "engine/motion/timeline/signal_receiver.h"
#include "engine/motion/timeline/timeline_director.h"
#include "engine/scene/class_list.h"
#include "engine/scene/scene.h"
#include "engine/scene/template.h"
#include "engine/skeleton/skeleton_graphic.h"
#include "engine/skeleton/skeleton_renderer.h"
#include "engine/sound/sound_bank.h"
#include "engine/sound/sound_clip.h"
#include "engine/sound/soundtrack.h"
#include "engine/ui/types.h"

namespace Engine {

namespace {
// The palette file is optional; without it, Palette::Set is not called at all. Otherwise the
// document is read as a map from names to colours, by the same record reader that handles other
// described types.
void ReadPalette() {
  const Path file = Paths::Content() / "settings" / "palette.json";
  if (!std::filesystem::exists(file)) return;
  ReadContent(file, [](const Json& document, const RecordReader::Reporter& report) {
    OrderedMap<std::string, Color> colors;
    RecordReader reader;
    // Passing the reporter on ties problems with single entries to the file being read.
    reader.Report = report;
    reader.Read(Type::Of<OrderedMap<std::string, Color>>(), &colors, document);
    // The map is handed over in one piece, after the whole document has been read.
    Palette::Set(std::move(colors));
  });
}
}  // namespace

void RegisterTypes() {
  ReadPalette();
  ListClasses<Asset, TextAsset, Component, SceneObject, Transform, AudioMixer, SoundBank, Soundtrack>();
  AddTemplateReader();
  SoundClip::AddReader();
  AddPictureReaders();
  ListClasses<AnimationClip, AnimationPlayer, AnimatorController, Animator, TweenAnimation, Timeline, TimelineTrack,
              GroupTrack, ActivationTrack, AnimationTrack, SoundTrack, ParticleTrack, SignalTrack, TimelineDirector,
              SignalReceiver, ParticleSystem>();
  RegisterUiTypes();
  ListClasses<SkeletonGraphic, SkeletonRenderer>();
  SkeletonData::AddReader();
}

}  // namespace Engine
