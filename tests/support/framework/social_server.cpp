/*
 * Teaches an RpcServer a small social backend with profiles, friends, presence and leaderboards.
 * The constructor registers the handlers, and all their state lies in one Memory, which they share
 * through a shared_ptr, so it lasts as long as any of them. Handlers already run under the
 * server's lock; the methods that a test calls take the same lock before they touch the state. A
 * request acts for the user whose id is in its context.
 */
#include "tests/support/framework/social_server.h"

#include "QV/Rpc/Friends/friends_service.pb.h"
#include "QV/Rpc/Leaderboard/leaderboard.pb.h"
#include "QV/Rpc/UserPresence/user_presence_service.pb.h"
#include "QV/Rpc/UserProfile/user_profile_service.pb.h"
#include "framework/data/attr/forms/any_extensions.h"

namespace Testing {

struct SocialServer::Memory {
  template <class T>
  using ByUser = std::map<std::uint64_t, T>;
  using Entry = Veltrane::LeaderboardRpc::RankingEntry;

  // Sets the id on a copy, because stored profiles need not contain it: SetProfile fills in only
  // the name and data. An unknown user gets a profile with nothing but the id.
  Veltrane::ProfileRpc::UserProfile ProfileOf(std::uint64_t userId) const {
    auto profile = Profiles.contains(userId) ? Profiles.at(userId) : Veltrane::ProfileRpc::UserProfile();
    profile.set_user_id(userId);
    return profile;
  }

  // Sorts by falling score and numbers the copies from 1. The map iterates by user id and the sort
  // is stable, so a tie goes to the lower id: scores of 30 for user 5, 50 for user 7 and 30 for
  // user 9 rank as 7, 5, 9.
  std::vector<Entry> Ranking(const std::string& leaderboardId) {
    std::vector<Entry> entries;
    for (const auto& [userId, entry] : Scores[leaderboardId]) entries.push_back(entry);
    std::ranges::stable_sort(entries, std::greater(), &Entry::score);
    for (int position = 0; Entry & entry : entries) entry.set_position(++position);
    return entries;
  }

  ByUser<Veltrane::ProfileRpc::UserProfile> Profiles;
  ByUser<Veltrane::PresenceRpc::UserPresence> Presences;
  // Friends[5] is user 5's own list; Invitations[5] holds the users who invited 5.
  ByUser<std::set<std::uint64_t>> Friends, Invitations;
  // The outer key is the user who made the suggestion, the inner key the suggested user.
  // Suggesting the same user again replaces the data.
  ByUser<ByUser<google::protobuf::Any>> Suggestions;
  // By leaderboard id, then by user id, so a user has at most one entry on each board.
  std::map<std::string, ByUser<Entry>> Scores;
};

namespace {

/// Each method is named like its request, less "Request", and lies in the only service of that schema.
template <class Request, class Response, class Handler>
void TeachMethod(RpcServer& server, Handler handler) {
  const auto* request = Request::descriptor();
  // "UpdateProfileRequest" becomes "UpdateProfile". A request type without that suffix, or a
  // schema with a second service, does not fit this scheme.
  const std::string method = request->name().substr(0, request->name().rfind("Request"));
  server.Answer<Request, Response>("/" + request->file()->service(0)->full_name() + "/" + method, handler);
}

// Expects the message that holds the context directly. UpdateScoreRequest has it one level down,
// so its handler passes request.request().
std::uint64_t CallerOf(const auto& request) {
  return request.request_context().user_id();
}

// Reverses the codes that RetrieveUserCode hands out: "code-42" gives 42. Without a dash the whole
// text is parsed, and text that is no number gives 0.
std::uint64_t OwnerOfCode(const std::string& code) {
  return std::strtoull(code.c_str() + code.find('-') + 1, nullptr, 10);
}

}  // namespace

SocialServer::SocialServer(RpcServer& server) : _server(server), _memory(std::make_shared<Memory>()) {
  TeachProfiles();
  TeachFriends();
  TeachPresence();
  TeachLeaderboards();
}

void SocialServer::SetProfile(std::uint64_t userId, const std::string& name, const std::string& json) {
  const auto lock = _server.Lock();
  _memory->Profiles[userId].set_user_name(name);
  *_memory->Profiles[userId].mutable_data() = Veltrane::AnyExtensions::FromJson(json);
}

// Leaves the online flag alone, so a user known only from here is offline until the first
// heartbeat.
void SocialServer::SetPresence(std::uint64_t userId, int state, const std::string& json) {
  const auto lock = _server.Lock();
  auto& data = *_memory->Presences[userId].mutable_presence_data();
  data.set_state(state);
  *data.mutable_custom_data() = Veltrane::AnyExtensions::FromJson(json);
}

std::string SocialServer::Profile(std::uint64_t userId) const {
  const auto lock = _server.Lock();
  if (!_memory->Profiles.contains(userId)) return "";
  const auto& profile = _memory->Profiles.at(userId);
  return profile.user_name() + " " + Veltrane::AnyExtensions::ToJson(&profile.data());
}

bool SocialServer::IsOnline(std::uint64_t userId) const {
  const auto lock = _server.Lock();
  // Looks before it reads, because operator[] would add an empty presence, and GetPresence would
  // then report a user who never had one.
  return _memory->Presences.contains(userId) && _memory->Presences.at(userId).online();
}

void SocialServer::Invite(std::uint64_t from, std::uint64_t to) {
  const auto lock = _server.Lock();
  // Only records the invitation; the friend lists change when it is answered. Repeating it has no
  // effect, since this is a set.
  _memory->Invitations[to].insert(from);
}

void SocialServer::TeachProfiles() {
  using namespace Veltrane::ProfileRpc;
  // The handlers capture this copy of the pointer and not `this`, so they do not depend on the
  // SocialServer's lifetime.
  const auto memory = _memory;
  TeachMethod<UpdateProfileRequest, UpdateProfileResponse>(
      _server, [memory](auto& request, auto&) { memory->Profiles[CallerOf(request)] = request.user_profile(); });
  TeachMethod<RetrieveProfileRequest, RetrieveProfileResponse>(_server, [memory](auto& request, auto& reply) {
    // An unknown user gets a reply without a profile, which the client can tell from an empty
    // profile.
    if (memory->Profiles.contains(request.user_id()))
      *reply.mutable_user_profile() = memory->ProfileOf(request.user_id());
  });
}

void SocialServer::TeachFriends() {
  using namespace Veltrane::FriendsRpc;
  const auto memory = _memory;
  TeachMethod<RetrieveUserCodeRequest, RetrieveUserCodeResponse>(
      _server, [](auto& request, auto& reply) { reply.set_user_code("code-" + std::to_string(request.user_id())); });
  TeachMethod<ListFriendsRequest, ListFriendsResponse>(_server, [memory](auto& request, auto& reply) {
    // Friends come in the order of their ids. One without a stored profile is still listed, with
    // only the id.
    for (const auto id : memory->Friends[CallerOf(request)])
      *reply.add_friends_list()->mutable_user_profile() = memory->ProfileOf(id);
  });
  TeachMethod<InviteFriendRequest, InviteFriendResponse>(_server, [memory](auto& request, auto&) {
    // The request names the invited user either by code or by id; the code wins if it is set.
    const auto invited = request.has_user_code() ? OwnerOfCode(request.user_code()) : request.user_id();
    memory->Invitations[invited].insert(CallerOf(request));
  });
  TeachMethod<AddFriendRequest, AddFriendResponse>(_server, [memory](auto& request, auto&) {
    // Adds the owner of the code at once, without an invitation.
    memory->Friends[CallerOf(request)].insert(OwnerOfCode(request.user_code()));
  });
  TeachMethod<AmountOfFriendsRequest, AmountOfFriendsResponse>(_server, [memory](auto& request, auto& reply) {
    reply.set_amount(static_cast<int>(memory->Friends[CallerOf(request)].size()));
  });
  TeachMethod<RemoveFriendRequest, RemoveFriendResponse>(
      _server, [memory](auto& request, auto&) { memory->Friends[CallerOf(request)].erase(request.user_id()); });
  TeachMethod<ListInvitationsRequest, ListInvitationsResponse>(_server, [memory](auto& request, auto& reply) {
    for (const auto id : memory->Invitations[CallerOf(request)])
      *reply.add_invitations_list()->mutable_friend_()->mutable_user_profile() = memory->ProfileOf(id);
  });
  TeachMethod<RespondInvitationRequest, RespondInvitationResponse>(_server, [memory](auto& request, auto&) {
    // erase returns 0 or 1, so this tells whether there was an invitation. It is used up whatever
    // the response, and accepting one that does not exist adds no friend.
    const bool wasInvited = memory->Invitations[CallerOf(request)].erase(request.user_id());
    if (wasInvited && request.response() == RespondInvitationRequest::ACCEPT)
      memory->Friends[CallerOf(request)].insert(request.user_id());
  });
  TeachMethod<AmountOfInvitationsRequest, AmountOfInvitationsResponse>(_server, [memory](auto& request, auto& reply) {
    reply.set_amount(static_cast<int>(memory->Invitations[CallerOf(request)].size()));
  });
  TeachMethod<SuggestFriendRequest, SuggestFriendResponse>(_server, [memory](auto& request, auto&) {
    memory->Suggestions[CallerOf(request)][request.user_id()] = request.suggestion_data();
  });
  TeachMethod<ListSuggestionsRequest, ListSuggestionsResponse>(_server, [memory](auto& request, auto& reply) {
    for (const auto& [id, data] : memory->Suggestions[CallerOf(request)]) {
      FriendSuggestion& suggestion = *reply.add_friend_suggestions();
      *suggestion.mutable_friend_()->mutable_user_profile() = memory->ProfileOf(id);
      *suggestion.mutable_suggestion_data() = data;
    }
  });
}

void SocialServer::TeachPresence() {
  using namespace Veltrane::PresenceRpc;
  const auto memory = _memory;
  // Replaces only the data and keeps the online flag, which belongs to Heartbeat and Offline. No
  // time limit applies: a user stays online until Offline is called.
  TeachMethod<SetPresenceRequest, SetPresenceResponse>(_server, [memory](auto& request, auto&) {
    *memory->Presences[CallerOf(request)].mutable_presence_data() = request.presence_data();
  });
  TeachMethod<HeartbeatRequest, HeartbeatResponse>(
      _server, [memory](auto& request, auto&) { memory->Presences[CallerOf(request)].set_online(true); });
  TeachMethod<OfflineRequest, OfflineResponse>(
      _server, [memory](auto& request, auto&) { memory->Presences[CallerOf(request)].set_online(false); });
  TeachMethod<GetPresenceRequest, GetPresenceResponse>(_server, [memory](auto& request, auto& reply) {
    for (const auto id : request.user_ids()) {
      // Users without a presence are left out, so the reply can be shorter than the request and
      // must be matched by id. The id is set on the reply's copy, as the stored presence has none.
      if (memory->Presences.contains(id)) (*reply.add_user_presences() = memory->Presences[id]).set_user_id(id);
    }
  });
}

void SocialServer::TeachLeaderboards() {
  using namespace Veltrane::LeaderboardRpc;
  const auto memory = _memory;
  TeachMethod<UpdateScoreRequest, UpdateScoreResponse>(_server, [memory](auto& request, auto&) {
    const std::uint64_t userId = CallerOf(request.request());
    RankingEntry& entry = memory->Scores[request.request().leaderboard_id()][userId];
    const std::int64_t old = entry.score(), sent = request.score();
    // Indexed by the policy's number, so the order must match the enum. With an old score of 50
    // and 30 sent, the results are 30, 80, 50 and 30.
    const std::int64_t byPolicy[] = {sent, old + sent, std::max(old, sent), std::min(old, sent)};
    // A stored profile marks an entry that already has a score, so this check must come before the
    // profile is set below. The first score is taken as sent; otherwise the minimum of a new
    // entry's 0 and 30 would be 0.
    entry.set_score(entry.has_user_profile() ? byPolicy[request.policy()] : sent);
    *entry.mutable_user_profile() = memory->ProfileOf(userId);
    // An update without metadata keeps the earlier metadata.
    if (request.has_ranking_metadata()) *entry.mutable_ranking_metadata() = request.ranking_metadata();
  });
  TeachMethod<GetRankingRequest, GetRankingResponse>(_server, [memory](auto& request, auto& reply) {
    auto entries = memory->Ranking(request.request().leaderboard_id());
    // Reversed after the positions were given, so the last place comes first but keeps its number:
    // 3, 2, 1.
    if (request.ordering() == GetRankingRequest::ASCENDING) std::ranges::reverse(entries);
    // Offset 1 and limit 2 give the second and third entries. An offset past the end gives an
    // empty reply.
    for (int at = request.offset(); at < std::ssize(entries) && reply.entries_size() < request.limit(); ++at)
      *reply.add_entries() = entries[static_cast<std::size_t>(at)];
  });
  TeachMethod<GetSurroundingUserEntriesRequest, GetSurroundingUserEntriesResponse>(
      _server, [memory](auto& request, auto& reply) {
        const auto entries = memory->Ranking(request.request().leaderboard_id());
        const auto own = std::ranges::find_if(
            entries, [&](const RankingEntry& entry) { return entry.user_profile().user_id() == request.user_id(); });
        // A user without a score on this board gets an empty reply.
        if (own == entries.end()) return;
        for (const RankingEntry& entry : entries) {
          // Counts to both sides and includes the user: position 4 with an amount of 2 gives 2 to
          // 6. At the top there is no making up for the missing side, so position 1 gives only 1
          // to 3.
          if (std::abs(entry.position() - own->position()) <= request.surrounding_entries_amount())
            *reply.add_entries() = entry;
        }
      });
}

}  // namespace Testing
