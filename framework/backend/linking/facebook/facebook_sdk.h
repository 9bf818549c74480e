#pragma once

#include <deque>
#include <map>

#include "engine/object/callback.h"
#include "engine/object/object.h"
#include "framework/backend/linking/facebook/facebook_requests.h"

namespace Engine {
class Picture;
}

namespace Veltrane {

/// The network's client kit. All answers come on the main thread.
class IFacebookSdk {
 public:
  struct AccessToken {
    std::string Text;
    std::vector<std::string> Permissions;
  };
  struct Result {
    std::string ErrorText = "";  // empty for success
    bool Cancelled = false;
    std::string RawResult = "";                          // JSON
    std::string PostId = "";                             // of a feed share
    std::shared_ptr<Engine::Picture> Texture = nullptr;  // of a picture's path
  };
  using Completion = Engine::Callback<void(const Result&)>;

  struct AppRequestDialog {
    std::string Message;
    std::vector<std::string> To;  // none: the player chooses
    std::vector<FacebookAppRequest::FilterEntry> Filters;
    std::vector<std::string> ExcludeIds;
    std::string Data;
    std::string Title;
  };
  struct FeedShareDialog {
    std::string To;  // empty for the player's own feed
    std::string Link, LinkName, Caption, Description, Picture;
  };

  virtual ~IFacebookSdk() = default;
  virtual bool IsInitialized() const = 0;
  virtual void Init(Engine::Action completion) = 0;
  virtual bool IsLoggedIn() const = 0;
  /// Null without a session.
  virtual std::optional<AccessToken> CurrentAccessToken() const = 0;
  virtual void LogInWithReadPermissions(const std::vector<std::string>& permissions, Completion completion) = 0;
  /// IsLoggedIn may stay true for some frames.
  virtual void LogOut() = 0;
  virtual void Graph(const std::string& path, FacebookGraphQuery::MethodType method, const StringUtils::Query& formData,
                     Completion completion) = 0;
  virtual void AppRequest(const AppRequestDialog& dialog, Completion completion) = 0;
  virtual void FeedShare(const FeedShareDialog& dialog, Completion completion) = 0;
  virtual std::string AppId() const = 0;
};

/// Plays the kit in this process: it records calls and answers in the next frame, as it was told to.
/// Left alone it has no account: its dialogs are cancelled and its graph knows nothing.
class FacebookSdkStandIn final : public Engine::Object, public IFacebookSdk {
 public:
  std::optional<AccessToken> Session;
  /// What a login dialog that succeeds makes the session.
  AccessToken GrantedToken;
  /// For the next dialogs, of any kind.
  std::deque<Result> DialogResults;
  /// By path, without its query.
  std::map<std::string, Result> GraphResults;
  std::string ConfiguredAppId;
  std::vector<std::string> Calls;

  bool IsInitialized() const override { return _isInitialized; }
  void Init(Engine::Action completion) override;
  bool IsLoggedIn() const override { return Session.has_value(); }
  std::optional<AccessToken> CurrentAccessToken() const override { return Session; }
  void LogInWithReadPermissions(const std::vector<std::string>& permissions, Completion completion) override;
  void LogOut() override;
  void Graph(const std::string& path, FacebookGraphQuery::MethodType method, const StringUtils::Query& formData,
             Completion completion) override;
  void AppRequest(const AppRequestDialog& dialog, Completion completion) override;
  void FeedShare(const FeedShareDialog& dialog, Completion completion) override;
  std::string AppId() const override { return ConfiguredAppId; }

 private:
  void ShowDialog(std::string call, Completion completion);

  bool _isInitialized = false;
};

}  // namespace Veltrane
