/*
 * Runs loading as a list of steps that a coroutine advances once a frame. StartLoading drops the
 * previous run, builds the list anew and lets Load start the first step; UpdateOperation then
 * moves the index on whenever the current step has finished. Login stores the backend's data in
 * _genericData, which the message and upgrade steps read later. Exceptions from steps and errors
 * reported by the login service meet in OnLoginError, which picks a popup whose button usually
 * leads back to StartLoading. Stop resets the shared run state, so it has to come before each new
 * run.
 */
#include "framework/loading/loading_manager.h"

#include "QV/Rpc/Tarquil/errors.pb.h"
#include "QV/Rpc/Tarquil/user_service.pb.h"
#include "engine/device/device.h"
#include "engine/files/resources.h"
#include "engine/object/failure.h"
#include "engine/scene/scene.h"
#include "framework/backend/crash/contracts.h"
#include "framework/backend/protocol/error_extensions.h"
#include "framework/backend/protocol/protocol_json.h"
#include "framework/core/appevents/app_events.h"
#include "framework/core/debug/login_debug_info.h"
#include "framework/loading/errors/global_error_handler.h"
#include "framework/loading/managers/game_managers_service.h"
#include "framework/platform/hardware/native_utils.h"
#include "framework/util/log/log.h"

namespace Veltrane {

using Engine::Method;
using Engine::Routine;
using Engine::Tied;

namespace {

/// The URL comes from the backend, so only web pages and app stores are allowed.
void OpenLink(const std::string& url) {
  if (!url.empty()) Engine::Device::Get().OpenUrl(url, {"market", "itms-apps"});
}

// Throws instead of returning a flag, so that LoadScenes ends in its catch block and the message
// reaches OnLoginError.
void RequireScene(const std::string& name) {
  if (Engine::Resources::Get().Load<Engine::SceneObject>("scenes/" + name)) return;
  throw std::runtime_error(Engine::Format("The scene \"{0}\" is missing or broken", name));
}

}  // namespace

void LoadingManager::Describe(Engine::TypeBuilder<LoadingManager>& type) {
  // The two optional services are tested for null before use; the required ones are used without a
  // check.
  type.Required(&LoadingManager::_loginService)
      .Required(&LoadingManager::_linkingService)
      .Required(&LoadingManager::_appEvents)
      .Required(&LoadingManager::_crashReporter)
      .Required(&LoadingManager::_errorHandler)
      .Required(&LoadingManager::_nativeUtils)
      .Required(&LoadingManager::_coroutineRunner)
      .Optional(&LoadingManager::_gameManagersService)
      .Optional(&LoadingManager::_loginDebugInfo)
      .Initializer(&LoadingManager::Init);
}

void LoadingManager::Init() {
  // The manager listens to its own event. Dispose has to remove the same two handlers that are
  // added here.
  _allOperationsLoaded += Method<&LoadingManager::OnAllOperationsLoaded>(this);
  _appEvents->GameWillRestart().Add(Method<&LoadingManager::OnGameWillRestart>(this));
}

void LoadingManager::Dispose() {
  _allOperationsLoaded -= Method<&LoadingManager::OnAllOperationsLoaded>(this);
  _appEvents->GameWillRestart().Remove(Method<&LoadingManager::OnGameWillRestart>(this));
}

void LoadingManager::OnGameWillRestart() {
  Stop();
  _linkQuestion = nullptr;  // nobody waits for its answer any more
}

// ---------------------------------------------------------------- the sequence

void LoadingManager::StartLoading() {
  if (_loginDebugInfo) _loginDebugInfo->CreateUI();
  Stop();
  _coroutineHandler = Load();
  _coroutineRunner->StartCoroutine(_coroutineHandler);
}

// Resets what belongs to one run. The retry counter is left alone on purpose of counting across
// runs: if it were cleared here, repeated failures could not add up to the support button.
void LoadingManager::Stop() {
  _coroutineRunner->StopCoroutine(std::exchange(_coroutineHandler, nullptr));
  // A step's own coroutine runs beside Load, so it needs stopping too, or an old scene load would
  // go on during the new run.
  _coroutineRunner->StopCoroutine(std::exchange(_operationRoutine, nullptr));
  _operations.clear();
  _currentOperationIndex = 0;
  _opRealProgress = _opDelay = 0;
}

void LoadingManager::ReadContentAndRestart() {
  Engine::Resources::Get().Refresh();
  StartLoading();
}

// An exception from building the list, from an event handler or from a step's Start or Update ends
// this coroutine with a popup. A step that reports its failure in another way just stays
// unfinished: the loop keeps running on it until a restart calls Stop.
Routine LoadingManager::Load() {
  try {
    BuildOperations();
    _loadingBegins.Raise();
    if (const auto first = CurrentOperation()) first->Start();
    while (CurrentOperation()) {
      UpdateOperation(Engine::Time::SmoothDelta());
      // After the last step has finished, this runs once more with an empty message and full
      // progress: with 7 steps, (7 + 0) / 7 = 1.
      _messageChanged.Raise(Message());
      _progressChanged.Raise(Progress());
      co_yield Routine::NextFrame{};
    }
  } catch (...) {
    OnOperationFailed(std::current_exception());
    co_return;
  }
  // Outside the try block, so an exception from one of these handlers is not treated as a failed
  // step.
  _allOperationsLoaded.Raise();
}

// The order matters: the message and upgrade steps need the data that login brings, and the scenes
// come last because loading them replaces the loading scene.
void LoadingManager::BuildOperations() {
  const auto add = [this](LoadingOperation::StartAction start) {
    // A duration of 0 makes the step's progress jump from 0 to 1 when it finishes.
    RegisterOperation(std::make_shared<LoadingOperation>(0, std::move(start)));
  };
  add(Method<&LoadingManager::DoSendCrashesBeforeLoginOperation>(this));
  add(Method<&LoadingManager::DoLogin>(this));
  add(Method<&LoadingManager::DoGenericMessageOperation>(this));
  add(Method<&LoadingManager::DoSuggestedUpgradeOperation>(this));
  add(Method<&LoadingManager::DoLinkingOperation>(this));
  if (_gameManagersService) add(Method<&LoadingManager::DoGameManagersOperation>(this));
  // The source is asked again on every run. A LoadingOperation that has finished stays finished,
  // so a source that returned the same objects again would have them skipped without waiting for
  // their work.
  for (const auto& operation : _gameOperationsSource()) RegisterOperation(operation);
  if (SceneGroup) add(Method<&LoadingManager::DoLoadSceneGroup>(this));
}

void LoadingManager::RegisterOperation(std::shared_ptr<ILoadingOperation> operation) {
  // Null entries are dropped, because a null CurrentOperation means that the sequence has ended.
  if (operation) _operations.push_back(std::move(operation));
}

// Needs a current step; the loop in Load checks for one before each call.
void LoadingManager::UpdateOperation(float elapsed) {
  // This shared pointer keeps the step alive even if its Update leads to Stop, which clears the
  // list.
  const auto operation = CurrentOperation();
  operation->Update(elapsed);
  if (!operation->HasFinished()) {
    _opRealProgress = operation->Progress();
  } else if (OperationFinishDelay > 0 && _opDelay <= OperationFinishDelay) {
    // With a delay of 0.5 and frames of 0.2 seconds, _opDelay goes 0.2, 0.4, 0.6 over three
    // frames, and the fourth frame moves on to the next step.
    _opDelay += elapsed;
    _opRealProgress = _opDelay / OperationFinishDelay;
  } else {
    _opRealProgress = _opDelay = 0;
    ++_currentOperationIndex;
    // The next step starts in this frame but gets its first Update in the following one, so even
    // steps that finish at once take a frame each.
    if (const auto next = CurrentOperation()) next->Start();
  }
}

// Also null before the first start and after Stop, when the list is empty. ConfirmLink relies on
// this to tell whether loading is in progress.
std::shared_ptr<ILoadingOperation> LoadingManager::CurrentOperation() const {
  return _currentOperationIndex < _operations.size() ? _operations[_currentOperationIndex] : nullptr;
}

float LoadingManager::Progress() const {
  if (_operations.empty()) return 0;
  // With 8 steps, halfway through the third: (2 + 0.5) / 8 = 0.3125.
  return (static_cast<float>(_currentOperationIndex) + _opRealProgress) / static_cast<float>(_operations.size());
}

std::string LoadingManager::Message() const {
  const auto operation = CurrentOperation();
  return operation ? operation->Message() : "";
}

void LoadingManager::OnAllOperationsLoaded() {
  _appEvents->TriggerGameWasLoaded();
  // The member is emptied before the call, so the question is asked once and one that is stored
  // during the call is kept.
  std::exchange(_linkQuestion, nullptr)();
}

// ---------------------------------------------------------------- the steps

void LoadingManager::DoSendCrashesBeforeLoginOperation(LoadingOperation& op) {
  op.SetMessage("sending crashes before login...");
  _crashReporter->SendCrashes();
  op.Finish();
}

void LoadingManager::DoLogin(LoadingOperation& op) {
  op.SetMessage("logging in...");
  // Has to come before Login, since new data arrives through OnNewGenericData in the course of it.
  _genericData = nullptr;  // a login that becomes an offline session brings none
  _loginService->Login(Tied(&op, [this, &op](const Error* error) {
    // The step is left unfinished, which keeps the later steps from starting.
    if (!Error::IsNullOrEmpty(error)) return op.SetMessage("login finished with error");  // see OnLoginError
    _currentRetriesToShowSupportButton = 0;
    op.Finish();
  }));
}

// A blocking message opens its link whatever the answer and then restarts from the first step, so
// the game is not reached while the backend keeps sending it. Any other message opens the link
// only if accepted, and loading goes on.
void LoadingManager::DoGenericMessageOperation(LoadingOperation& op) {
  if (!_genericData || !_genericData->has_message()) return op.Finish();
  op.SetMessage("message received...");
  const auto& message = _genericData->message();
  // The message is captured by copy, because the reference points into _genericData, which the
  // next login replaces.
  _errorHandler->ShowGenericLoginMessage(message, Tied(&op, [this, &op, message](bool accepted) {
                                           if (accepted || message.blocking()) OpenLink(message.url());
                                           message.blocking() ? StartLoading() : op.Finish();
                                         }));
}

void LoadingManager::DoSuggestedUpgradeOperation(LoadingOperation& op) {
  if (!_genericData || !_genericData->has_suggested_upgrade()) return op.Finish();
  op.SetMessage("suggesting upgrade...");
  const auto& upgrade = _genericData->suggested_upgrade();
  // Declining is no failure: the step finishes with either answer.
  _errorHandler->ShowSuggestedUpgrade(upgrade, Tied(&op, [this, &op, url = upgrade.store_url()](bool accepted) {
                                        if (accepted) OpenUpgrade(url);
                                        op.Finish();
                                      }));
}

void LoadingManager::DoLinkingOperation(LoadingOperation& op) {
  // When blocking, the step waits for the answer but ignores its error, so failed linking does not
  // stop the game from loading. Otherwise linking is only started here.
  if (LinkingOperationIsBlocking) return _linkingService->LoginLinks(Tied(&op, [&op](const Error*) { op.Finish(); }));
  _linkingService->LoginLinks(nullptr);
  op.Finish();
}

void LoadingManager::DoGameManagersOperation(LoadingOperation& op) {
  // The handle is kept so that Stop can end the wait.
  _operationRoutine = _coroutineRunner->StartCoroutine(AwaitGameManagers(&op));
}

Routine LoadingManager::AwaitGameManagers(Engine::Ref<LoadingOperation> op) {
  try {
    const Engine::Task<> task = _gameManagersService->OnGameDataAvailable();
    if (!task.IsDone()) co_yield task;
    // The task has no value; Result is called so that a failure is thrown here and reaches the
    // catch block.
    task.Result();
    if (op) op->Finish();
  } catch (...) {
    OnOperationFailed(std::current_exception());
  }
}

void LoadingManager::DoLoadSceneGroup(LoadingOperation& op) {
  op.SetMessage("Loading Scenes...");
  _operationRoutine = _coroutineRunner->StartCoroutine(LoadScenes(&op));
}

Routine LoadingManager::LoadScenes(Engine::Ref<LoadingOperation> op) {
  co_yield Routine::NextFrame{};  // the message is drawn before the load blocks
  const std::string mainScene = SceneGroup->MainScene();
  // The names are copied because the coroutine pauses between loads, and the group could be
  // changed in the meantime.
  const std::vector<std::string> others(SceneGroup->SceneNames.begin(), SceneGroup->SceneNames.end());
  try {
    // Check all scenes first, so that an error popup still has the loading screen behind it.
    RequireScene(mainScene);
    for (const std::string& name : others) RequireScene(name);
    // The main scene goes first, since the others are added to what is already loaded. They load
    // one at a time, in the order of the group.
    Engine::Scenes::Get().Load(mainScene);
    for (const std::string& name : others) {
      const auto load = Engine::Scenes::Get().LoadAsync(name, Engine::LoadSceneMode::Additive);
      co_yield load;
    }
    if (op) op->Finish();
  } catch (...) {
    OnOperationFailed(std::current_exception());
  }
}

void LoadingManager::OpenUpgrade(const std::string& storeUrl) {
  // Without a URL from the backend, the platform service opens the upgrade itself.
  storeUrl.empty() ? _nativeUtils->OpenUpgrade() : OpenLink(storeUrl);
}

// ---------------------------------------------------------------- failures, and what the login reports

void LoadingManager::OnOperationFailed(std::exception_ptr failure) {
  // Wrapped as an Error, so that exceptions take the same path as login errors: log, signature,
  // popup.
  OnLoginError(Error(Engine::Failure(failure).ToString()));
}

// Chooses the popup by the kind of backend error. An error without an Rpc::Error counts as
// ERROR_NOT_SET and ends in the default case, where the restart also refreshes the resources.
void LoadingManager::OnLoginError(const Error& error) {
  const Rpc::Error* rpcError = ErrorExtensions::RpcError(&error);
  LogE(Engine::Format("Login Error {0}", rpcError ? ToLogText(*rpcError) : error.ToString()));
  _errorHandler->SetSignature(GlobalErrorHandlerExtensions::GetLoginErrorSignature(error));

  const Engine::Action restart = Method<&LoadingManager::StartLoading>(this);
  switch (rpcError ? rpcError->Error_case() : Rpc::Error::ERROR_NOT_SET) {
    case Rpc::Error::kForceUpgradeError:
      return ShowForceUpgrade(*rpcError);
    case Rpc::Error::kMaintenanceError:
      return _errorHandler->ShowMaintenance(rpcError->maintenance_error(), restart);
    case Rpc::Error::kInvalidSecurityTokenError:
      return _errorHandler->ShowInvalidSecurityToken(restart);
    case Rpc::Error::kUnavailableError:
    case Rpc::Error::kTimeoutError:
      return _errorHandler->ShowConnection(restart);
    case Rpc::Error::kLoginRequiredError:
      return _errorHandler->ShowLoginRequired(restart);
    default:
      // The counter rises after the comparison and is reset by a successful login. With a limit of
      // 3, the first three failures compare 0, 1 and 2 and show no support button; the fourth
      // compares 3 and shows it.
      return _errorHandler->ShowLogin(_currentRetriesToShowSupportButton++ >= RetriesToShowSupportButton,
                                      Method<&LoadingManager::ReadContentAndRestart>(this));
  }
}

void LoadingManager::ShowForceUpgrade(const Rpc::Error& error) {
  // Tied to the manager rather than to a step, since the error may arrive when no step is left.
  // The error is copied because the popup needs it again each time it is shown.
  _errorHandler->ShowForceUpgrade(error.force_upgrade_error(), Tied(this, [this, error] {
                                    OpenUpgrade(error.force_upgrade_error().store_url());
                                    ShowForceUpgrade(error);  // the player may come back without the update
                                  }));
}

void LoadingManager::OnNewGenericData(const Rpc::User_Login_GenericData& data) {
  // Stores a new object instead of changing the old one, so whoever still holds the previous data
  // keeps it intact.
  _genericData = std::make_shared<Rpc::User_Login_GenericData>(data);
}

void LoadingManager::ConfirmLink(ILink& link, Rpc::User_Link_Type type, const Rpc::User_Link_Info& data,
                                 Engine::Callback<void(Rpc::User_Link_Decision)> callback) {
  // With no step in progress, the loading scene is no concern and the question is shown at once.
  if (!CurrentOperation()) return _errorHandler->ShowLink(link, type, data, std::move(callback));
  // Deferred: shown now, it would be destroyed with the loading scene before it is answered.
  _linkQuestion = [this, &link, type, data, callback] { _errorHandler->ShowLink(link, type, data, callback); };
}

void LoadingManager::OnDecisionFailed(const Engine::Action& retry) {
  _errorHandler->ShowLinkFailed(retry);
}

}  // namespace Veltrane
