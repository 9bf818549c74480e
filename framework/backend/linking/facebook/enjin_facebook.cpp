#include "framework/backend/linking/facebook/enjin_facebook.h"

#include <algorithm>

#include "framework/util/update/routines/coroutine_runner.h"
#include "framework/util/update/routines/texture_download.h"

namespace Veltrane {

using Engine::Tied;

namespace {

using SdkResult = IFacebookSdk::Result;

const Error kNotLoggedIn("Facebook is not logged in");
const Error kUnreadable("Could not read the answer's json");

std::optional<FacebookUser> ParseUser(const Attr& data) {
  FacebookUser user;
  user.UserId = data["id"].ToValue<std::string>();
  if (user.UserId.empty()) return std::nullopt;
  user.Name = data["name"].ToValue<std::string>();
  user.UsesApp = data["installed"].ToBool();
  const Attr picture = data["picture"]["data"];
  if (!picture["is_silhouette"].ToBool()) user.PhotoUrl = picture["url"].ToValue<std::string>();
  return user;
}

/// The call's own error, or that its answer cannot be read.
Error ReadAnswer(const SdkResult& result, Attr& answer) {
  if (!result.ErrorText.empty()) return Error(result.ErrorText);
  const auto parsed = ParseFacebookAnswer(result.RawResult);
  if (!parsed) return kUnreadable;
  answer = *parsed;
  return {};
}

}  // namespace

void EnjinFacebook::Describe(Engine::TypeBuilder<EnjinFacebook>& type) {
  type.Required(&EnjinFacebook::_sdk).Required(&EnjinFacebook::_runner);
}

void EnjinFacebook::SetAppId(const std::string&) {
  throw std::logic_error("Enjin Facebook SDK does not have the option to set the app id programatically.");
}

// ---------------------------------------------------------------- the session

void EnjinFacebook::Login(ErrorDelegate cbk, bool withUi) {
  const Engine::Action begin = Tied(this, [this, cbk, withUi] {
    // A session that has failed once may have expired: the dialog is the player's only way to a new one.
    const bool reusesSession = _sdk->CurrentAccessToken() && !(withUi && _isUserUnknown);
    reusesSession ? DidLogin({}, cbk) : DoLogin(cbk, withUi);
  });
  _sdk->IsInitialized() ? begin() : _sdk->Init(begin);
}

void EnjinFacebook::DoLogin(const ErrorDelegate& cbk, bool withUi) {
  if (IsConnected()) return cbk(nullptr);
  if (!withUi && !_sdk->CurrentAccessToken()) {
    const Error error(FacebookErrors::LoginNeedsUI, "Login needs ui.");
    return cbk(&error);
  }
  // Buttons show "Connecting" and take no second tap; links ignore this event.
  if (!std::exchange(_connecting, true)) NotifyStateChanged();
  _sdk->LogInWithReadPermissions(
      LoginPermissions(), Tied(this, [this, cbk](const SdkResult& result) {
        if (result.Cancelled) return DidLogin(Error(FacebookErrors::DialogCancelled, "Login cancelled."), cbk);
        DidLogin(Error(result.ErrorText.empty() && !_sdk->IsLoggedIn() ? "Could not log in." : result.ErrorText), cbk);
      }));
}

void EnjinFacebook::DidLogin(const Error& error, const ErrorDelegate& cbk) {
  if (!error.HasError()) return GetLoginSessionInfo(cbk);
  if (error.Code == FacebookErrors::DialogCancelled || _loginRetries >= MaxLoginRetries) return OnLoginEnd(&error, cbk);
  ++_loginRetries;
  _sdk->LogOut();
  DoLogin(cbk, true);
}

void EnjinFacebook::GetUsers(const std::string& path, IFacebookSdk::Completion completion) {
  _sdk->Graph(Engine::Format("{0}?fields=id,name,installed,picture.width({1}).height({1})", path, UserPhotoSize()),
              FacebookGraphQuery::MethodType::GET, {}, std::move(completion));
}

void EnjinFacebook::GetLoginSessionInfo(const ErrorDelegate& cbk) {
  GetUsers("me", Tied(this, [this, cbk](const SdkResult& result) {
             const auto token = _sdk->CurrentAccessToken();
             Error error = token ? Error(result.ErrorText) : kNotLoggedIn;
             if (!error.HasError()) {
               SetUser(ParseUser(ParseFacebookAnswer(result.RawResult).value_or(AttrDic())));
               if (!_user) error = Error("Could not read the user json");
             }
             _isUserUnknown = !_user || _user->UserId.empty();
             if (error.HasError()) return OnLoginEnd(&error, cbk);
             _user->AccessToken = token->Text;
             _userPermissions = token->Permissions;
             RefreshFriends(Tied(this, [this, cbk](const Error* failure) { OnLoginEnd(failure, cbk); }));
           }));
}

void EnjinFacebook::RefreshFriends(ErrorDelegate cbk) {
  GetUsers("/me/friends", Tied(this, [this, cbk, account = UserId()](const SdkResult& result) {
             if (account != UserId()) return cbk(&kNotLoggedIn);
             Attr answer;
             Error error = ReadAnswer(result, answer);
             if (!error.HasError() && !answer.IsDic()) error = kUnreadable;
             for (const Attr& entry : answer["data"].AsList()) {
               const auto user = ParseUser(entry);
               if (user && std::ranges::find(_friends, *user) == _friends.end()) _friends.push_back(*user);
             }
             if (!error.HasError()) SetInitializedFriends(true);
             cbk(&error);
           }));
}

void EnjinFacebook::OnLoginEnd(const Error* error, const ErrorDelegate& cbk) {
  _connecting = false;
  NotifyStateChanged();
  cbk(error);
}

void EnjinFacebook::Logout(ErrorDelegate cbk) {
  if (_sdk->IsLoggedIn()) _sdk->LogOut();
  _runner->StartCoroutine(AwaitLogout(std::move(cbk)));
}

Engine::Routine EnjinFacebook::AwaitLogout(ErrorDelegate cbk) {
  while (_sdk->IsLoggedIn()) co_yield Engine::Routine::NextFrame{};
  SetUser(FacebookUser());
  OnLoginEnd(nullptr, cbk);
}

void EnjinFacebook::SetUser(std::optional<FacebookUser> user) {
  const std::string former = UserId();
  _user = std::move(user);
  if (!former.empty() && UserId() == former) return;
  _friends.clear();
  SetInitializedFriends(false);
}

bool EnjinFacebook::HasPermissions(const FacebookPermissions& permissions) const {
  return std::ranges::all_of(permissions,
                             [&](const auto& name) { return std::ranges::count(_userPermissions, name) > 0; });
}

void EnjinFacebook::AskForPermissions(const FacebookPermissions& permissions, FacebookPermissionsDelegate cbk) {
  if (!IsConnected()) return cbk({}, &kNotLoggedIn);
  const Error missing("User does not have the requested permissions.");
  cbk(_userPermissions, HasPermissions(permissions) ? nullptr : &missing);
}

// ---------------------------------------------------------------- requests

void EnjinFacebook::LoadPhoto(const std::string& userId, FacebookPhotoDelegate cbk) {
  if (userId.find_first_not_of('.') == std::string::npos) {  // dots would stay a step in the path, escaped or not
    const Error error("Invalid userId");
    return cbk(nullptr, &error);
  }
  const auto hasPhoto = [&](const FacebookUser& user) { return user.UserId == userId && !user.PhotoUrl.empty(); };
  if (_user && hasPhoto(*_user)) return (void)DownloadTexture(*_runner, _user->PhotoUrl, cbk);
  if (const auto known = std::ranges::find_if(_friends, hasPhoto); known != _friends.end()) {
    return (void)DownloadTexture(*_runner, known->PhotoUrl, cbk);
  }
  FacebookGraphQuery query(Engine::EscapeUrl(userId) + "/picture");
  query.AddParam("redirect", "1");
  query.AddParam("type", "square");
  query.AddParam("width", std::to_string(UserPhotoSize()));
  query.AddParam("height", std::to_string(UserPhotoSize()));
  _sdk->Graph(query.Path, query.Method, query.FlatParams(), [cbk](const SdkResult& result) {
    const Error error(result.ErrorText);
    cbk(result.Texture, &error);
  });
}

void EnjinFacebook::QueryGraph(FacebookGraphQuery req, FacebookGraphQueryDelegate cbk) {
  _sdk->Graph(req.Path, req.Method, req.FlatParams(), [req, cbk](const SdkResult& result) mutable {
    Attr answer;
    const Error error = ReadAnswer(result, answer);
    if (!error.HasError()) req.Response = answer.AsDic();
    cbk(req, &error);
  });
}

void EnjinFacebook::SendAppRequest(FacebookAppRequest req, FacebookAppRequestDelegate cbk) {
  req.RequestCancelled = false;  // it may have been, the last time
  if (!IsConnected()) return cbk(req, &kNotLoggedIn);
  auto filters = req.Filters;
  if (req.Filter == FacebookAppRequest::FilterType::AppUsers) filters.emplace_back(AppUsersValue);
  if (req.Filter == FacebookAppRequest::FilterType::AppNonUsers) filters.emplace_back(AppNonUsersValue);
  filters.insert(filters.end(), req.FilterGroups.begin(), req.FilterGroups.end());

  _sdk->AppRequest({req.Message, req.To, filters, req.ExcludeIds, req.AdditionalDataJson(), req.Title},
                   [req, cbk](const SdkResult& result) mutable {
                     Error error(result.ErrorText);
                     const bool isRead = result.RawResult.empty() || req.SetResultUrl(result.RawResult);
                     if (!isRead && !error.HasError()) error = kUnreadable;
                     if (req.RequestCancelled) error = Error(FacebookErrors::DialogCancelled, "");
                     cbk(req, &error);
                   });
}

void EnjinFacebook::PostOnWallWithDialog(FacebookWallPost pub, FacebookWallPostDelegate cbk) {
  if (!IsConnected()) return cbk(pub, &kNotLoggedIn);
  _sdk->FeedShare({pub.To == "me" ? "" : pub.To, pub.Link, pub.Name, pub.Caption, pub.Description, pub.Picture},
                  [pub, cbk](const SdkResult& result) mutable {
                    Error error(result.ErrorText);
                    if (!error.HasError() && result.Cancelled) {
                      error = Error(FacebookErrors::DialogCancelled, "Post on wall cancelled.");
                    }
                    if (!result.PostId.empty()) pub.PostId = result.PostId;
                    cbk(pub, &error);
                  });
}

}  // namespace Veltrane
