#pragma once

#include <chrono>
#include <memory>
#include <string>
#include <vector>

#include "engine/frame/task.h"
#include "engine/object/type.h"
#include "framework/util/types/disposable.h"
#include "framework/util/update/updateable.h"

namespace Veltrane {

class GRPCCallInvoker;
class GRPCChannel;
class GRPCInterceptor;
class IGRPCChannelSettingsProvider;
class ILoginDebugInfo;

/// Owns the one channel to the backend.
class IGRPCConnectionManager {
 public:
  /// Gets the server's host name. It adds to the library's own checks of the certificate and the name.
  using VerifyPeer = Engine::Callback<bool(const std::string& targetName)>;

  virtual ~IGRPCConnectionManager() = default;
  /// Both count from the next connect with TLS on.
  virtual void SetRootCertificates(std::string pem) = 0;
  virtual void SetVerifyPeerCallback(VerifyPeer verify) = 0;

  /// Calls go to the new channel from now on. The task ends when the server is first reached, which may be never.
  virtual Engine::Task<> Connect(const std::string& host, bool useTLS, int port) = 0;
  virtual void Disconnect() = 0;
  /// Blocks until the unary calls under way have ended and their callers have gone on, or the limit has passed. For
  /// the moments after which no frame would let them.
  virtual void WaitForCalls(std::chrono::milliseconds limit) = 0;
};

class GRPCConnectionManager final : public Engine::Object,
                                    public IGRPCConnectionManager,
                                    public IUpdateable,
                                    public IDisposable {
 public:
  static void Describe(Engine::TypeBuilder<GRPCConnectionManager>& type);

  void SetRootCertificates(std::string pem) override { _rootCertificates = std::move(pem); }
  void SetVerifyPeerCallback(VerifyPeer verify) override { _verifyPeerCallback = std::move(verify); }
  Engine::Task<> Connect(const std::string& host, bool useTLS, int port) override;
  void Disconnect() override;
  void WaitForCalls(std::chrono::milliseconds limit) override;

  /// Hands on what has arrived since the last frame.
  void Update() override;
  void Dispose() override { Disconnect(); }

 private:
  GRPCCallInvoker* _callInvoker = nullptr;
  IGRPCChannelSettingsProvider* _settingsProvider = nullptr;
  std::vector<GRPCInterceptor*> _interceptors;
  IUpdateScheduler* _scheduler = nullptr;
  ILoginDebugInfo* _loginDebugInfo = nullptr;
  std::string _rootCertificates;
  VerifyPeer _verifyPeerCallback;
  std::shared_ptr<GRPCChannel> _channel;
};

}  // namespace Veltrane
