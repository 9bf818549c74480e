/*
 * Starts the playlist named in the scene's data whenever the component is enabled; disabling it
 * does not stop the music here.
 */
#include "engine/sound/soundtrack.h"

#include "engine/sound/sounds.h"

namespace Engine {

void Soundtrack::Describe(TypeBuilder<Soundtrack>& type) {
  type.Base<Component>().Field("playlist", &Soundtrack::_playlist);
}

void Soundtrack::OnEnable() {
  Sounds::Get().Music().Play(_playlist);
}

}  // namespace Engine
