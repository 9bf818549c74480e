/*
 * Runs deep links in both directions. Incoming app sources wait in _pendingSources until the game
 * has loaded; then each goes through the recoverers by priority, and the first record found goes
 * to the handlers. Outgoing records are completed with the player's data and offered to the
 * generators in the same order. Plugins and handlers have to be added before the game has loaded.
 */
#include "framework/marketing/deeplink/deep_link_service.h"

#include <algorithm>

#include "engine/object/text.h"
#include "framework/backend/user/user_service.h"
#include "framework/core/appevents/app_events.h"
#include "framework/social/profile/contracts.h"
#include "framework/util/log/log.h"

namespace Veltrane {

using Engine::Method;
using Engine::Task;

void DeepLinkService::Describe(Engine::TypeBuilder<DeepLinkService>& type) {
  using Self = DeepLinkService;
  type.Required(&Self::_appEvents)
      .Optional(&Self::_userService)
      .Optional(&Self::_userProfileProvider)
      .Initializer(&Self::OnDependencyReady);
}

void DeepLinkService::OnDependencyReady() {
  _appEvents->GameWasLoaded().Add(0, Method<&DeepLinkService::OnGameLoaded>(this));
  _appEvents->GameWillRestart().Add(0, Method<&DeepLinkService::OnGameWillRestart>(this));
  _appEvents->ReceivedAppSource().Add(0, Method<&DeepLinkService::OnAppSource>(this));
}

// Undoes OnDependencyReady. Each Add there needs its Remove here, as the events hold callbacks
// bound to this object.
void DeepLinkService::Dispose() {
  _appEvents->GameWasLoaded().Remove(Method<&DeepLinkService::OnGameLoaded>(this));
  _appEvents->GameWillRestart().Remove(Method<&DeepLinkService::OnGameWillRestart>(this));
  _appEvents->ReceivedAppSource().Remove(Method<&DeepLinkService::OnAppSource>(this));
}

template <class T>
void DeepLinkService::Register(std::vector<T*>& list, T* item, const std::string& kind) {
  // Sources are handled from the moment of loading, so a later plugin or handler could already
  // have missed a link.
  if (_isReady) throw std::logic_error("too late to add " + kind);
  // Adding the same object twice has no effect, so a handler does not get a link twice.
  if (std::ranges::count(list, item) == 0) list.push_back(item);
  // Plugins are sorted from high to low, and equal priorities keep the order in which they were
  // added. Handlers have no priority and stay in that order too.
  if constexpr (std::is_base_of_v<IDeepLinkPlugin, T>)
    std::ranges::stable_sort(list, std::greater(), &IDeepLinkPlugin::Priority);
}

void DeepLinkService::AddGenerator(IDeepLinkInternalGenerator* generator) {
  Register(_generators, generator, "generator");
}

void DeepLinkService::AddRecoverer(IDeepLinkInternalRecoverer* recoverer) {
  Register(_recoverers, recoverer, "recoverer");
}

void DeepLinkService::AddHandler(IDeepLinkHandler* handler) {
  Register(_handlers, handler, "handler");
}

void DeepLinkService::OnGameLoaded() {
  // Set before the waiting sources are handled, so that a source arriving from now on is handled
  // at once.
  _isReady = true;
  std::ignore = HandleSources(std::exchange(_pendingSources, {}));
}

void DeepLinkService::OnAppSource(AppSource source) {
  _pendingSources.push_back(std::move(source));
  if (_isReady) std::ignore = HandleSources(std::exchange(_pendingSources, {}));
}

// Takes the list by value, because the coroutine needs it after the caller has returned.
Task<> DeepLinkService::HandleSources(std::vector<AppSource> sources) {
  for (const AppSource& source : sources) {
    // Caught for each source, so one failed link does not stop those after it.
    try {
      co_await RecoverDeepLink(source);
    } catch (const std::exception& error) {
      LogE("DeepLinkService", std::string("A link could not be recovered: ") + error.what());
    }
  }
}

IDeepLinkInternalRecoverer::Recovery DeepLinkService::RecoverDeepLink(AppSource source) {
  // A copy, so the loop does not depend on the member staying unchanged while it is suspended.
  const auto recoverers = _recoverers;
  for (IDeepLinkInternalRecoverer* recoverer : recoverers) {
    const auto recovery = recoverer->RecoverDeepLink(source, Engine::CancellationToken());
    std::optional<DeepLinkData> data = co_await recovery;
    if (!data) continue;
    // A record that names no type gets the recoverer's name, so handlers can tell where it came
    // from.
    if (data->Type.empty()) data->Type = recoverer->Name();
    for (IDeepLinkHandler* handler : _handlers) handler->HandleDeepLink(*data);
    co_return data;
  }
  co_return std::nullopt;
}

void DeepLinkService::UpdateDeepLink(DeepLinkData& data) const {
  const auto fill = [&](std::optional<std::string> DeepLinkReferrerData::*field,
                        const std::optional<std::string>& value) {
    // Creates the referrer on first use. A field that already has text is kept: an Id of "7"
    // stays, an empty one is replaced by the player's.
    std::optional<std::string>& text = (data.Referrer ? *data.Referrer : data.Referrer.emplace()).*field;
    if (text.value_or("").empty()) text = value;
  };
  if (_userService) fill(&DeepLinkReferrerData::Id, Engine::ToText(_userService->UserId()));
  if (const auto profile = _userProfileProvider ? _userProfileProvider->UserProfile() : nullptr) {
    fill(&DeepLinkReferrerData::Name, profile->Name());
    fill(&DeepLinkReferrerData::Image, profile->PortraitId());
  }
}

Task<std::string> DeepLinkService::GenerateDeepLink(DeepLinkData& data, Engine::CancellationToken cancellation) {
  // Changes the caller's record before the task is returned. Generate then works on its own copy,
  // so the caller's record need not outlive the call.
  UpdateDeepLink(data);
  return Generate(data, std::move(cancellation));
}

Task<std::string> DeepLinkService::Generate(DeepLinkData data, Engine::CancellationToken cancellation) {
  const auto generators = _generators;
  for (IDeepLinkInternalGenerator* generator : generators) {
    // A type limits the choice to the generator of that name; an empty type lets each one try in
    // turn.
    if (!data.Type.empty() && data.Type != generator->Name()) continue;
    try {
      const std::string link = co_await generator->GenerateDeepLink(data, cancellation);
      if (!link.empty()) co_return link;
    } catch (const Engine::TaskCancelled&) {
      // Cancellation ends the search with an empty link instead of moving on to the next
      // generator.
      co_return "";
    }
  }
  // Reached when no generator matches the type, or when those asked all gave an empty link.
  throw std::runtime_error("could not generate deep link");
}

}  // namespace Veltrane
