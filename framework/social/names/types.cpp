#include "engine/scene/class_list.h"
#include "framework/social/names/player_name_generators.h"
#include "framework/social/names/random_gen_installer.h"

namespace Veltrane {

void RegisterSocialNamesTypes() {
  // The container fills the generators, which it only knows through their interface.
  Engine::ListClasses<ListPlayerNameGenerator, MarkovPlayerNameGenerator, RandomGenInstaller>();
}

}  // namespace Veltrane
