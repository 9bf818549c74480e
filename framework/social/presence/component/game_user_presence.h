/*
 * Holds what is known of one user's presence: who, when last updated, whether online and what they
 * are doing. Readers work with IUserPresence, while GameUserPresence stores the values and changes
 * them in place, from a message or through setters. PresenceData is the part that describes the
 * activity and can be read from a message.
 */
#pragma once

#include <string>

#include "framework/social/service/social_messages.h"

namespace Veltrane {

/// What a player is doing: a number that the game chooses, and a free text.
struct PresenceData {
  // AdditionalData writes the text under this key and Set looks it up there. Clients with
  // different keys would not see each other's text.
  static constexpr const char* kPresenceDataKey = "presenceData";

  PresenceData(int state, std::string stringData) : State(state), StringData(std::move(stringData)) {}
  // Not explicit, so a message converts wherever a PresenceData is wanted.
  PresenceData(const PresenceRpc::PresenceData& message) { Set(message); }

  int State = 0;
  std::string StringData;

  /// The text as a message's custom data.
  google::protobuf::Any AdditionalData() const;
  void Set(const PresenceRpc::PresenceData& grpcPresenceData);
};

class IUserPresence {
 public:
  virtual ~IUserPresence() = default;

  virtual std::uint64_t UserId() const = 0;
  /// Unix time in seconds.
  virtual std::int64_t UpdateTimestamp() const = 0;
  virtual void SetUpdateTimestamp(std::int64_t timestamp) = 0;
  virtual bool IsOnline() const = 0;
  // Refers to the stored data, so later updates show through it. Copy it to keep a snapshot.
  virtual const PresenceData& Data() const = 0;
  /// What the message lacks reads as 0 or empty.
  virtual void Update(const PresenceRpc::UserPresence& userPresence) = 0;
};

class GameUserPresence final : public IUserPresence {
 public:
  explicit GameUserPresence(const PresenceRpc::UserPresence& message);
  GameUserPresence(std::uint64_t userId, std::int64_t updateTimestamp, PresenceData data, bool isOnline)
      : _userId(userId), _updateTimestamp(updateTimestamp), _data(std::move(data)), _isOnline(isOnline) {}

  std::uint64_t UserId() const override { return _userId; }
  std::int64_t UpdateTimestamp() const override { return _updateTimestamp; }
  void SetUpdateTimestamp(std::int64_t timestamp) override { _updateTimestamp = timestamp; }
  bool IsOnline() const override { return _isOnline; }
  // Not part of IUserPresence: a holder of the interface can change the online state only through
  // a whole message.
  void SetIsOnline(bool isOnline) { _isOnline = isOnline; }
  const PresenceData& Data() const override { return _data; }
  void SetData(PresenceData data) { _data = std::move(data); }

  void Update(const PresenceRpc::UserPresence& userPresence) override;
  // Leaves the activity data as it was.
  void Update(std::int64_t updateTimestamp, bool onlineState);

 private:
  // Set at construction and not changed by any update.
  std::uint64_t _userId;
  std::int64_t _updateTimestamp;
  PresenceData _data;
  bool _isOnline;
};

}  // namespace Veltrane
