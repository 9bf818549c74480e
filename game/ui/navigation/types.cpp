#include "engine/scene/class_list.h"
#include "game/ui/navigation/home_screen_loader.h"

namespace Zelkin {

void RegisterUiNavigationTypes() {
  Engine::ListClasses<HomeScreenLoader>();
}

}  // namespace Zelkin
