/*
 * Turns backend errors into short support signatures and connects the command queue and the event
 * tracker to the sync popup. Each path stops the failing service, sets the signature, then shows
 * the popup, in that order, because the popup takes its signature when it is built.
 */
#include "QV/Rpc/Tarquil/errors.pb.h"
#include "framework/backend/events/event_tracker.h"
#include "framework/backend/protocol/error_extensions.h"
#include "framework/backend/sync/command_queue.h"
#include "framework/backend/user/user_service.h"
#include "framework/core/services/services.h"
#include "framework/loading/errors/global_error_handler.h"
#include "framework/platform/hardware/device_info.h"

namespace Veltrane {

std::string GlobalErrorHandlerExtensions::GetErrorSignature(const Error& error) {
  constexpr std::size_t kUidLength = 8;
  const Rpc::Error* rpcError = ErrorExtensions::RpcError(&error);
  // A backend error is identified by the number of its kind, any other error by its own code.
  const std::string code = Engine::ToText(rpcError ? static_cast<int>(rpcError->Error_case()) : error.Code);
  // Errors can arrive before the services exist; the code alone must do then.
  if (!Services::Instance()) return code;
  IUserService* user = Services::Get().Resolve<IUserService>();
  const IDeviceInfo* device = Services::Get().Resolve<IDeviceInfo>();
  if (!user || !device || user->UserId() == 0 || device->Uid().empty()) return code;
  const std::string uid = device->Uid();
  // The user id is in hexadecimal. A device id under 8 characters is left out but the colon stays:
  // code 14, user 255 and "abc" give "14-FF:".
  return Engine::Format("{0}-{1:X}:{2}", code, user->UserId(),
                        uid.size() < kUidLength ? "" : uid.substr(0, kUidLength));
}

void GlobalErrorHandlerExtensions::HandleSyncError(IGlobalErrorHandler& handler, ICommandQueue& queue,
                                                   const Error& error, const std::string& id) {
  queue.Stop();
  handler.SetSignature(GetCommandQueueCommandErrorSignature(error, id));
  handler.ShowSync(error);
}

void GlobalErrorHandlerExtensions::Setup(IGlobalErrorHandler& handler, ICommandQueue& queue) {
  queue.GeneralError() += Engine::Tied(Engine::Identity(&handler), [&handler, &queue](const Error& error) {
    queue.Stop();
    handler.SetSignature(GetCommandQueueErrorSignature(error));
    handler.ShowSync(error);
  });
}

void GlobalErrorHandlerExtensions::Setup(IGlobalErrorHandler& handler, IEventTracker& tracker) {
  tracker.GeneralError() += Engine::Tied(Engine::Identity(&handler), [&handler, &tracker](const Error& error) {
    const Rpc::Error* rpcError = ErrorExtensions::RpcError(&error);
    // Other tracker errors are ignored here, and the tracker keeps running.
    if (!rpcError || !rpcError->has_session_lost_error()) return;
    tracker.Stop();
    handler.SetSignature(GetEventTrackerErrorSignature(error));
    handler.ShowSync(error);
  });
}

}  // namespace Veltrane
