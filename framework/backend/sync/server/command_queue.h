#pragma once

#include <deque>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/frame/task.h"
#include "framework/backend/sync/base_command_queue.h"
#include "framework/backend/sync/packet.h"

namespace Veltrane {

class ICommandReceiver;
class IGRPCConnectionManager;
class IGRPCRequestContext;
class IUserService;
class PacketServiceClient;
class SyncJournal;

/// The queue with a server. Commands collect in the current packet; one packet at a time is sent, again and again under
/// the same id until a response arrives; its commands then wait for their answers, which may come with later responses.
///
/// A packet leaves once the disk has tried to take the model that it carries, and the journal's line of that model.
/// Otherwise, after a kill, the server's model would look like another device's, and replace what was played since.
class CommandQueue final : public BaseCommandQueue {
 public:
  static constexpr int StartPacketId = 1;
  static constexpr bool DefaultIgnoreResponses = false;
  static constexpr int DefaultMaxOutOfSyncInterval = 0;
  /// In bytes; servers refuse a request of 4 MB.
  static constexpr std::size_t LargestPacket = 3 << 20;

  static void Describe(Engine::TypeBuilder<CommandQueue>& type);

  /// A packet counts as delivered once its call has ended, however it did.
  bool IgnoreResponses = DefaultIgnoreResponses;
  /// Seconds that one call may take; 0 for no limit.
  int MaxOutOfSyncInterval = DefaultMaxOutOfSyncInterval;

  void Reset() override;
  void Add(std::shared_ptr<Command> cmd, Finished callback = {}) override;
  int Remove(const Engine::Callback<bool(const PackedCommand&)>& filter) override;
  void Flush() override;
  void SendDue() override;
  void Dispose() override;

  bool Sending() const { return _sending; }
  bool CurrentPacketFlushed() const { return _currentPacketFlushed; }
  int LastPacketId() const { return _lastPacketId; }
  bool HasCommandReceiver() const { return _commandReceiver != nullptr; }

 private:
  using PacketPtr = std::shared_ptr<Packet>;

  void Subscribe();
  void OnWillGoBackground() override;
  void OnWasOnBackground();
  /// For what had to wait behind another packet, or has failed, when the game leaves: the timer will not send it.
  void SendWhatWaits();
  void SyncBeforeRestart();
  void SendLast() override;
  void SendNow(bool withState, std::vector<Engine::Action> finish) override {
    (void)RunSend(false, withState, std::move(finish));
  }
  bool CanSend() const override { return !_sending; }

  bool TryAdd(std::shared_ptr<Command> cmd, Finished callback);
  void AddSyncCommand();
  PacketPtr PrepareNextPacket(bool withPing);

  /// A timer's send may be a ping. One that was asked for goes on with the next packet when it had to repeat one.
  Engine::Task<> RunSend(bool isTimer, bool withState, std::vector<Engine::Action> finish);
  Engine::Task<> DoSend(PacketPtr packet);
  Engine::Task<Rpc::Packet_Response> StartCall(Packet& packet);

  void OnResponse(const Rpc::Packet_Response& response);
  void ValidateCommandResponse(const PackedCommand& packed, const Rpc::Packet_CommandResponse& answer);
  void OnError(const Rpc::Error& error);
  void ProcessPacketSentIgnoringResponse();
  void NotifyError(const Rpc::Error& error);

  IGRPCRequestContext* _grpcRequestContext = nullptr;
  PacketServiceClient* _packetServiceClient = nullptr;
  IGRPCConnectionManager* _connection = nullptr;
  IUserService* _userService = nullptr;
  SyncJournal* _journal = nullptr;
  ICommandReceiver* _commandReceiver = nullptr;  // optional

  /// Replaced by Reset. Whoever finds its token cancelled belongs to the time before, and must touch nothing.
  Engine::CancellationSource _cancellationTokenSource;
  std::optional<std::size_t> _lastAutoSyncDataHash;
  PacketPtr _currentPacket;
  bool _currentPacketFlushed = false;
  std::deque<PacketPtr> _fullPackets;  // sent before the current one
  PacketPtr _sendingPacket;
  std::vector<PacketPtr> _sentPackets;
  int _lastPacketId = StartPacketId;
  std::vector<std::string> _pendingAcks;
  bool _sending = false;
  bool _isLeaving = false;  // no frame may follow, so nothing waits for one
  std::int64_t _goToBackgroundTs = 0;
};

}  // namespace Veltrane
