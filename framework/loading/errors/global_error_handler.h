#pragma once

#include <string>
#include <vector>

#include "engine/object/type.h"
#include "framework/backend/protocol/messages.h"
#include "framework/util/error/error.h"

namespace qv::rpc::tarquil {
class Error_ForceUpgrade;
class Error_Maintenance;
class User_Login_GenericData_GenericMessage;
class User_Login_GenericData_SuggestedUpgrade;
}  // namespace qv::rpc::tarquil

namespace Veltrane {

class IAlertView;
class ICommandQueue;
class ICustomerSupportService;
class IEventTracker;
class ILink;
class IRestarter;

/// The blocking popups for loading and sync errors. Texts from the backend override the built-in ones. `finished` runs
/// when a button is pressed; its flag is true for the first button.
class IGlobalErrorHandler {
 public:
  using Answer = Engine::Callback<void(bool)>;

  virtual ~IGlobalErrorHandler() = default;
  /// A code for customer support, shown on every popup from now on.
  virtual void SetSignature(std::string signature) = 0;
  virtual bool Debug() const = 0;
  virtual void SetDebug(bool debug) = 0;

  virtual void ShowForceUpgrade(const Rpc::Error_ForceUpgrade& error, Engine::Action finished) = 0;
  virtual void ShowSuggestedUpgrade(const Rpc::User_Login_GenericData_SuggestedUpgrade& data, Answer finished) = 0;
  /// Its button restarts the game.
  virtual void ShowSync(const Error& err) = 0;
  virtual void ShowMaintenance(const Rpc::Error_Maintenance& error, Engine::Action finished) = 0;
  virtual void ShowGenericLoginMessage(const Rpc::User_Login_GenericData_GenericMessage& message, Answer finished) = 0;
  virtual void ShowConnection(Engine::Action finished) = 0;
  virtual void ShowInvalidSecurityToken(Engine::Action finished) = 0;
  virtual void ShowLogin(bool showSupportButton, Engine::Action finished) = 0;
  virtual void ShowLink(ILink& link, Rpc::User_Link_Type type, const Rpc::User_Link_Info& data,
                        Engine::Callback<void(Rpc::User_Link_Decision)> cbk) = 0;
  virtual void ShowLinkFailed(Engine::Action retry) = 0;
  virtual void ShowLoginRequired(Engine::Action finished) = 0;
};

class GlobalErrorHandler final : public Engine::Object, public IGlobalErrorHandler {
 public:
  static void Describe(Engine::TypeBuilder<GlobalErrorHandler>& type);

  const std::string& Signature() const { return _signature; }
  void SetSignature(std::string signature) override { _signature = std::move(signature); }
  bool Debug() const override { return _debug; }
  void SetDebug(bool debug) override { _debug = debug; }
  bool IsCustomerSupportAvailable() const { return _customerSupportService != nullptr; }

  void ShowForceUpgrade(const Rpc::Error_ForceUpgrade& error, Engine::Action finished) override;
  void ShowSuggestedUpgrade(const Rpc::User_Login_GenericData_SuggestedUpgrade& data, Answer finished) override;
  void ShowSync(const Error& err) override;
  void ShowMaintenance(const Rpc::Error_Maintenance& error, Engine::Action finished) override;
  void ShowGenericLoginMessage(const Rpc::User_Login_GenericData_GenericMessage& message, Answer finished) override;
  void ShowConnection(Engine::Action finished) override;
  void ShowInvalidSecurityToken(Engine::Action finished) override;
  void ShowLogin(bool showSupportButton, Engine::Action finished) override;
  void ShowLink(ILink& link, Rpc::User_Link_Type type, const Rpc::User_Link_Info& data,
                Engine::Callback<void(Rpc::User_Link_Decision)> cbk) override;
  void ShowLinkFailed(Engine::Action retry) override;
  void ShowLoginRequired(Engine::Action finished) override;

 private:
  std::shared_ptr<IAlertView> NewAlert(std::string title, std::string message, std::vector<std::string> buttons) const;
  void ShowRetryPopup(std::string title, std::string message, bool showSupportButton, Engine::Action finished);

  IAlertView* _alert = nullptr;
  IRestarter* _restarter = nullptr;
  ICustomerSupportService* _customerSupportService = nullptr;
  bool _debug = false;
  std::string _signature;
};

class GlobalErrorHandlerExtensions {
 public:
  /// The error's kind or code, then the user and the device where known: "14-FF:abcdef01".
  static std::string GetErrorSignature(const Error& error);
  static std::string GetLoginErrorSignature(const Error& error) { return "login-" + GetErrorSignature(error); }
  static std::string GetCommandQueueErrorSignature(const Error& error) { return "queue-" + GetErrorSignature(error); }
  static std::string GetCommandQueueCommandErrorSignature(const Error& error, const std::string& id) {
    return "cmd-" + id + "-" + GetErrorSignature(error);
  }
  static std::string GetEventTrackerErrorSignature(const Error& error) { return "track-" + GetErrorSignature(error); }

  /// For a failed essential command: stops the queue and shows the sync error popup.
  static void HandleSyncError(IGlobalErrorHandler& handler, ICommandQueue& queue, const Error& error,
                              const std::string& id);
  /// Does the same for every general error of the queue.
  static void Setup(IGlobalErrorHandler& handler, ICommandQueue& queue);
  /// Does the same when the tracker reports a lost session.
  static void Setup(IGlobalErrorHandler& handler, IEventTracker& tracker);
};

}  // namespace Veltrane
