#pragma once

#include "engine/object/type.h"
#include "framework/backend/consent/age/contracts.h"
#include "framework/backend/login/contracts.h"
#include "framework/core/container/unique_list.h"
#include "framework/util/types/disposable.h"

namespace Veltrane {

class IAppEvents;
class ICoroutineRunner;
class IDeviceInfo;
class IEventTracker;
class IGRPCRequestContext;
class IUserServiceInternal;
class LegalAgreementServiceClient;
class RpcException;

/// Asks for the player's age when the login says so: a returning player once the game has loaded, a new one after the
/// main tutorial. The backend answers with the user's legal flags; the age is sent until it does, also after a restart,
/// and nothing waits for that.
class UserAgreementService final : public Engine::Object,
                                   public IUserAgreementService,
                                   public ILoginDataListener,
                                   public IDisposable {
 public:
  static constexpr float SendAgainDelay = 30;  // seconds

  static void Describe(Engine::TypeBuilder<UserAgreementService>& type);

  bool DisplayPopup() const override;
  void AddListener(IUserAgreementListener* listener) { _listeners.Add(listener); }
  void OnNewGenericData(const Rpc::User_Login_GenericData& data) override;
  void Dispose() override;

 private:
  void Init();
  void OnGameLoaded();
  void OnMainTutorialFinished();
  void OnGameWillRestart();
  void OnDisplayEvent();
  Engine::Task<> Trigger(UserAgreementPopupConfig config, Engine::CancellationToken token);
  Engine::Task<> SendAge();
  void OnAgeFailed(const RpcException& failure);
  void NotifyListeners() { _listeners.Call(&IUserAgreementListener::OnUserAgreementProcessed); }

  IGRPCRequestContext* _grpcRequestContext = nullptr;
  LegalAgreementServiceClient* _legalAgreementServiceClient = nullptr;
  IUserServiceInternal* _userService = nullptr;
  IAppEvents* _appEvents = nullptr;
  IDeviceInfo* _deviceInfo = nullptr;
  ICoroutineRunner* _coroutineRunner = nullptr;
  IUserAgreementDelegate* _delegate = nullptr;
  IEventTracker* _eventTracker = nullptr;  // optional

  bool _displayPopup = false;  // the backend wants the age
  UserAgreementPopupConfig _popupConfig;
  UniqueList<IUserAgreementListener> _listeners;
  std::optional<Engine::CancellationSource> _tokenSource;  // of this session's popup
  std::optional<Engine::CancellationSource> _sending;
};

}  // namespace Veltrane
