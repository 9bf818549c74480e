#pragma once

#include <vector>

#include "framework/marketing/deeplink/contracts.h"
#include "framework/util/types/disposable.h"

namespace Veltrane {

class IAppEvents;
class IUserProfileProvider;
class IUserService;

/// Keeps the links that open the app until the game has loaded, then hands them to the handlers as records; and makes
/// links to share.
class DeepLinkService final : public Engine::Object, public IDeepLinkGenerator, public IDisposable {
 public:
  static void Describe(Engine::TypeBuilder<DeepLinkService>& type);

  /// The game has loaded.
  bool Ready() const { return _isReady; }

  // These throw std::logic_error once it is ready.
  void AddGenerator(IDeepLinkInternalGenerator* generator);
  void AddRecoverer(IDeepLinkInternalRecoverer* recoverer);
  void AddHandler(IDeepLinkHandler* handler);

  const std::vector<IDeepLinkInternalGenerator*>& Generators() const { return _generators; }
  const std::vector<IDeepLinkInternalRecoverer*>& Recoverers() const { return _recoverers; }
  const std::vector<IDeepLinkHandler*>& Handlers() const { return _handlers; }

  Engine::Task<std::string> GenerateDeepLink(DeepLinkData& data, Engine::CancellationToken cancellation = {}) override;
  /// Fills what the referrer lacks with the player's id, name and portrait.
  void UpdateDeepLink(DeepLinkData& data) const;
  /// The first record that a recoverer finds; it goes to all handlers too.
  IDeepLinkInternalRecoverer::Recovery RecoverDeepLink(AppSource source);

  void Dispose() override;

 private:
  void OnDependencyReady();
  void OnGameLoaded();
  void OnGameWillRestart() { _isReady = false; }
  void OnAppSource(AppSource source);
  /// One after the other. A failure is logged, and the next source still has its turn.
  Engine::Task<> HandleSources(std::vector<AppSource> sources);
  Engine::Task<std::string> Generate(DeepLinkData data, Engine::CancellationToken cancellation);
  template <class T>
  void Register(std::vector<T*>& list, T* item, const std::string& kind);

  IAppEvents* _appEvents = nullptr;
  IUserService* _userService = nullptr;
  IUserProfileProvider* _userProfileProvider = nullptr;

  std::vector<IDeepLinkHandler*> _handlers;
  std::vector<IDeepLinkInternalGenerator*> _generators;  // highest priority first, as are the recoverers
  std::vector<IDeepLinkInternalRecoverer*> _recoverers;
  std::vector<AppSource> _pendingSources;
  bool _isReady = false;
};

}  // namespace Veltrane
