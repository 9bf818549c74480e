#include "engine/types.h"

#include "engine/draw/sprite.h"
#include "engine/files/resources.h"
#include "engine/scene/scene.h"
#include "engine/scene/template.h"
#include "engine/sound/sound_bank.h"
#include "engine/sound/sound_clip.h"
#include "engine/sound/soundtrack.h"
#include "engine/ui/types.h"

namespace Engine {

void RegisterTypes() {
  Type::Of<Asset>();
  Type::Of<TextAsset>();
  Type::Of<Component>();
  Type::Of<SceneObject>();
  Type::Of<Transform>();
  Type::Of<AudioMixer>();
  Type::Of<SoundBank>();
  Type::Of<Soundtrack>();
  AddTemplateReader();
  SoundClip::AddReader();
  AddPictureReaders();
  RegisterUiTypes();
}

}  // namespace Engine
