/*
 * Keeps a link's state in step with the provider's service and writes account data and photos to
 * users. Follow subscribes to the service, OnServiceChanged turns its events into states, and
 * Dispose ends the subscription.
 */
#include "framework/backend/linking/base_link.h"

#include "engine/object/text.h"
#include "framework/data/storage/files/image_utils.h"
#include "framework/data/storage/files/paths_manager.h"

namespace Veltrane {

namespace {
LinkState StateOf(const ILoginStatus& service) {
  return service.IsConnected() ? LinkState::Connected : LinkState::Disconnected;
}
}  // namespace

void BaseLink::Follow(ILoginStatus& service) {
  // The state is set directly and not through SetState, so delegates don't hear of this first
  // value.
  _service = &service;
  _state = StateOf(service);
  service.StateChangeEvent() += Engine::Method<&BaseLink::OnServiceChanged>(this);
}

void BaseLink::Dispose() {
  // The service is null when Follow was never called.
  if (_service) _service->StateChangeEvent() -= Engine::Method<&BaseLink::OnServiceChanged>(this);
}

void BaseLink::OnServiceChanged() {
  // While the service is connecting, the link keeps its previous state, since LinkState has no
  // value for it.
  if (!_service->IsConnecting()) SetState(StateOf(*_service));
}

void BaseLink::SetState(LinkState state) {
  _state = state;
  _eventStateChange.Raise(state);
}

void BaseLink::AddOwnAccount(LocalUser& user, const std::string& id, const std::string& name) const {
  if (id.empty()) return;
  user.AddLink({Provider(), id});
  user.AddName(Provider(), name);
}

Error BaseLink::SavePhoto(User& user, const Engine::Picture& photo, const char* folder, std::uint32_t photoSize) const {
  const std::string path = PathsManager::Combine(PathsManager::TemporaryDataPath(),
                                                 Engine::Format("{0}/{1}_{2}.png", folder, user.Id, photoSize));
  // The path is recorded only after the file is written. User 42 with size 128 and folder "fb"
  // gives "fb/42_128.png", so saving that size again reuses the path.
  if (const auto failure = ImageUtils::SaveTextureToFile(photo, path)) return *failure;
  user.AddPhotoPath(Provider(), path);
  return {};
}

}  // namespace Veltrane
