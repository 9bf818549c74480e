/*
 * Lets one held handler at a time restrict the others, by keeping the holder in a part of the
 * current loop that all instances consult.
 */
#include "framework/extras/input/single_button_event_handler.h"

#include "engine/frame/loop.h"

namespace Veltrane {

namespace {
struct HeldButton : Engine::Object {
  Engine::Ref<SingleButtonEventHandler> Handler;
};
Engine::Ref<SingleButtonEventHandler>& CurrentHandler() {
  return Engine::Loop::Current().Part<HeldButton>().Handler;
}
}  // namespace

bool SingleButtonEventHandler::RestrictsEvent(const Engine::EventRole&) const {
  return CurrentHandler() && CurrentHandler() != this;
}

void SingleButtonEventHandler::OnPointerDown(Engine::PointerData&) {
  if (!CurrentHandler()) CurrentHandler() = this;
}

void SingleButtonEventHandler::ReleaseCurrentHandler() {
  // Only the holder can release, so an up or a disabling of another handler leaves the hold in
  // place.
  if (Engine::Loop::IsPlaying() && CurrentHandler() == this) CurrentHandler() = nullptr;
}

}  // namespace Veltrane
