// BackendServer's linked accounts and legal calls.

#include "QV/Rpc/Tarquil/legal_agreement_service.pb.h"
#include "QV/Rpc/Tarquil/user_service.pb.h"
#include "tests/support/framework/backend_server.h"

namespace Testing {

using namespace Veltrane;

namespace {

// Takes the first provider that is set. With none set the result is ENJIN with an empty id, since
// protobuf reads an unset message as its default.
BackendServer::ExternalAccount AccountOf(const Rpc::User_Link_Request& request) {
  using Link = Rpc::User_Link;
  if (request.has_facebook()) return {Link::FACEBOOK, request.facebook().external_id()};
  if (request.has_google()) return {Link::GOOGLE, request.google().external_id()};
  if (request.has_game_center()) return {Link::GAME_CENTER, request.game_center().external_id()};
  if (request.has_apple()) return {Link::APPLE, request.apple().external_id()};
  return {Link::ENJIN, request.enjin().external_id()};
}

}  // namespace

void BackendServer::SetOwner(const ExternalAccount& account, std::uint64_t userId) {
  const auto guard = Lock();
  _owners[account] = userId;
}

std::uint64_t BackendServer::Owner(const ExternalAccount& account) const {
  const auto guard = Lock();
  return _owners.contains(account) ? _owners.at(account) : 0;
}

void BackendServer::ListAccounts(std::uint64_t userId,
                                 google::protobuf::RepeatedPtrField<Rpc::User_Link_Account>& accounts) const {
  // The map goes from account to owner, because an account has one owner but a user may have
  // several accounts. Finding them means a pass over all.
  for (const auto& [account, owner] : _owners) {
    if (owner != userId) continue;
    auto& message = *accounts.Add();
    message.set_provider(account.first);
    message.set_external_id(account.second);
  }
}

void BackendServer::AnswerLinkCalls() {
  using Link = Rpc::User_Link;
  // Throws on a bad session, so the handlers below call it before they touch any state.
  const auto senderOf = [this](const auto& request) {
    CheckSession(request.context().user_id(), request.context().session_id());
    return request.context().user_id();
  };
  Answer<Link::Request, Link::Response>("/qv.rpc.tarquil.UserService/Link", [=, this](auto& request, auto& response) {
    const std::uint64_t sender = senderOf(request);
    // emplace leaves an existing owner in place. If user 1 links account "a" twice, the answers
    // are LOOSE_TO_LOOSE and LINKED_TO_SAME. If user 2 then tries, the answer is LOOSE_TO_LINKED
    // with the token "confirm-a", and user 1 stays the owner until LinkConfirm decides.
    const auto [owned, isNew] = _owners.emplace(AccountOf(request), sender);
    if (owned->second == sender) return response.set_type(isNew ? Link::LOOSE_TO_LOOSE : Link::LINKED_TO_SAME);
    response.set_type(Link::LOOSE_TO_LINKED);
    response.set_confirm_link_token("confirm-" + owned->first.second);
    _disputed[response.confirm_link_token()] = owned->first;
  });
  Answer<Link::Confirm::Request, Link::Confirm::Response>(
      "/qv.rpc.tarquil.UserService/LinkConfirm", [=, this](auto& request, auto& response) {
        const std::uint64_t sender = senderOf(request);
        // Extracting uses the token up, whatever the decision, so a second confirmation with it
        // fails.
        const auto disputed = _disputed.extract(request.confirm_link_token());
        if (!disputed) throw RpcException(RpcStatusCode::InvalidArgument, "There is no such confirmation");
        // A reference into the map, so that assigning to it moves the account.
        std::uint64_t& owner = _owners.at(disputed.mapped());
        // KEEP gives the account to the sender, who stays the same user. CHANGE leaves the owner
        // and lets the sender's device log in as that owner, whose id is returned. Other decisions
        // change nothing.
        if (request.decision() == Link::KEEP) owner = sender;
        if (request.decision() != Link::CHANGE) return;
        _accounts[owner].Tokens.insert(request.context().security_token());
        response.set_user_id(owner);
      });
  Answer<Link::Mapping::Request, Link::Mapping::Response>(
      "/qv.rpc.tarquil.UserService/LinkMapping", [=, this](auto& request, auto& response) {
        senderOf(request);
        for (const auto& account : request.accounts()) {
          // For this provider the external id is the user id itself in decimal; std::stoull throws
          // on text that is no number.
          const std::uint64_t owner = account.provider() == Link::VELTRANE
                                          ? std::stoull(account.external_id())
                                          : Owner({account.provider(), account.external_id()});
          // Accounts without an owner are left out, so the answers cannot be matched to the
          // request by position.
          if (owner == 0) continue;
          auto& data = *response.add_data();
          data.set_user_id(owner);
          ListAccounts(owner, *data.mutable_accounts());
        }
      });
}

void BackendServer::AnswerLegalCalls() {
  Answer<Rpc::LegalAgreement_Request, Rpc::LegalAgreement_Response>(
      "/qv.rpc.tarquil.LegalAgreementService/Send", [this](auto& request, auto& response) {
        CheckSession(request.user_id(), request.context().session_id());
        // The limit itself counts as of age: 16 enables Facebook and video ad consent, while 15
        // turns both off and marks the player anonymous and under age.
        const bool isOfAge = request.age() >= 16;
        auto& data = *response.mutable_terms_of_service_data();
        data.set_age(request.age());
        data.set_is_anonymous(!isOfAge);
        data.set_is_under_age_of_consent(!isOfAge);
        data.set_facebook_enabled(isOfAge);
        data.set_video_ads_gdpr_consent(isOfAge);
      });
  Answer<Rpc::TermsOfService_AdTracking_Request, Rpc::TermsOfService_AdTracking_Response>(
      "/qv.rpc.tarquil.LegalAgreementService/AdTracking",
      [this](auto& request, auto&) { CheckSession(request.context().user_id(), request.context().session_id()); });
}

}  // namespace Testing
