#pragma once

#include <memory>
#include <vector>

#include "engine/frame/task.h"
#include "framework/backend/linking/contracts.h"
#include "framework/backend/login/contracts.h"
#include "framework/core/scenes/scene_group.h"
#include "framework/loading/loading_operation.h"
#include "framework/util/types/disposable.h"

namespace Veltrane {

class IAppEventsInternal;
class ICoroutineRunner;
class ICrashReporter;
class IGameManagersService;
class IGlobalErrorHandler;
class ILoginDebugInfo;
class INativeUtils;

/// Takes the game from its first scene to the main one, at most one step a frame: crash reports, login, the backend's
/// message, its suggested upgrade, account linking, the game managers, the game's own steps, the scenes. Then the
/// application's GameWasLoaded event is raised. A failed step shows a popup whose button restarts loading.
class ILoadingManager {
 public:
  using Operations = std::vector<std::shared_ptr<ILoadingOperation>>;

  virtual ~ILoadingManager() = default;
  /// Starts from the first step, even if loading is in progress.
  virtual void StartLoading() = 0;
  /// The callback supplies the game's own steps on every start.
  virtual void SetGameOperationsSource(Engine::Callback<Operations()> source) = 0;

  /// Raised on every start, before the first step. A handler that throws makes loading fail, as a failed step does.
  virtual Engine::Event<>& LoadingBeginsEvent() = 0;
  // Both are raised every frame while it loads.
  virtual Engine::Event<float>& ProgressChangedEvent() = 0;
  virtual Engine::Event<const std::string&>& MessageChangedEvent() = 0;
  virtual Engine::Event<>& AllOperationsLoadedEvent() = 0;
};

class LoadingManager final : public Engine::Object,
                             public ILoadingManager,
                             public IDisposable,
                             public ILoginErrorListener,
                             public ILoginDataListener,
                             public ILinkingHandler {
 public:
  static void Describe(Engine::TypeBuilder<LoadingManager>& type);

  float OperationFinishDelay = 0;  // seconds after each step, during which the bar catches up
  int RetriesToShowSupportButton = 0;
  bool LinkingOperationIsBlocking = false;
  std::shared_ptr<Veltrane::SceneGroup> SceneGroup;

  void StartLoading() override;
  void SetGameOperationsSource(Engine::Callback<Operations()> source) override { _gameOperationsSource = source; }
  const Engine::Callback<Operations()>& GameOperationsSource() const { return _gameOperationsSource; }
  Engine::Event<>& LoadingBeginsEvent() override { return _loadingBegins; }
  Engine::Event<float>& ProgressChangedEvent() override { return _progressChanged; }
  Engine::Event<const std::string&>& MessageChangedEvent() override { return _messageChanged; }
  Engine::Event<>& AllOperationsLoadedEvent() override { return _allOperationsLoaded; }

  /// All steps have equal weight.
  float Progress() const;
  std::string Message() const;
  /// Null after the last one.
  std::shared_ptr<ILoadingOperation> CurrentOperation() const;
  void RegisterOperation(std::shared_ptr<ILoadingOperation> operation);

  /// May be called long after loading has ended.
  void OnLoginError(const Error& error) override;
  void OnNewGenericData(const Rpc::User_Login_GenericData& data) override;
  /// Of the last login; null before.
  const std::shared_ptr<const Rpc::User_Login_GenericData>& GenericData() const { return _genericData; }
  void ConfirmLink(ILink& link, Rpc::User_Link_Type type, const Rpc::User_Link_Info& data,
                   Engine::Callback<void(Rpc::User_Link_Decision)> callback) override;
  void OnDecisionFailed(const Engine::Action& retry) override;
  void Dispose() override;

 private:
  void Init();
  void OnGameWillRestart();
  void Stop();
  /// For errors that a missing or broken file may have caused: it may have been repaired.
  void ReadContentAndRestart();
  void OnAllOperationsLoaded();
  void OnOperationFailed(std::exception_ptr failure);

  Engine::Routine Load();
  void BuildOperations();
  void UpdateOperation(float elapsed);

  void DoSendCrashesBeforeLoginOperation(LoadingOperation& op);
  void DoLogin(LoadingOperation& op);
  void DoGenericMessageOperation(LoadingOperation& op);
  void DoSuggestedUpgradeOperation(LoadingOperation& op);
  void DoLinkingOperation(LoadingOperation& op);
  void DoGameManagersOperation(LoadingOperation& op);
  void DoLoadSceneGroup(LoadingOperation& op);
  Engine::Routine AwaitGameManagers(Engine::Ref<LoadingOperation> op);
  Engine::Routine LoadScenes(Engine::Ref<LoadingOperation> op);
  void OpenUpgrade(const std::string& storeUrl);
  void ShowForceUpgrade(const Rpc::Error& error);

  ILoginService* _loginService = nullptr;
  ILinkingService* _linkingService = nullptr;
  IAppEventsInternal* _appEvents = nullptr;
  ICrashReporter* _crashReporter = nullptr;
  IGlobalErrorHandler* _errorHandler = nullptr;
  INativeUtils* _nativeUtils = nullptr;
  ICoroutineRunner* _coroutineRunner = nullptr;
  IGameManagersService* _gameManagersService = nullptr;
  ILoginDebugInfo* _loginDebugInfo = nullptr;

  // Callbacks are tied to their step, so late responses from an abandoned run do nothing.
  Operations _operations;
  std::size_t _currentOperationIndex = 0;
  float _opRealProgress = 0;
  float _opDelay = 0;
  int _currentRetriesToShowSupportButton = 0;
  Engine::Callback<Operations()> _gameOperationsSource;
  std::shared_ptr<const Rpc::User_Login_GenericData> _genericData;
  Engine::Routine _coroutineHandler;
  Engine::Action _linkQuestion;       // deferred until loading ends
  Engine::Routine _operationRoutine;  // the work of the current step, if it has any

  Engine::Event<> _loadingBegins;
  Engine::Event<float> _progressChanged;
  Engine::Event<const std::string&> _messageChanged;
  Engine::Event<> _allOperationsLoaded;
};

}  // namespace Veltrane
