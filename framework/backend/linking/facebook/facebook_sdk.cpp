/*
 * Answers Facebook calls from results that were set up beforehand and records requests as text in
 * Calls. Answers are posted through RunOnMainThread instead of being given inside the call. Login,
 * app requests and feed shares all pass through ShowDialog and so draw on one queue in the order
 * of the calls, while Graph looks its answer up by path.
 */
#include "framework/backend/linking/facebook/facebook_sdk.h"

#include "engine/frame/loop.h"

namespace Veltrane {

void FacebookSdkStandIn::Init(Engine::Action completion) {
  Calls.push_back("Init");
  Engine::Loop::RunOnMainThread(Engine::Tied(this, [this, completion] {
    _isInitialized = true;
    completion();
  }));
}

void FacebookSdkStandIn::ShowDialog(std::string call, Completion completion) {
  Calls.push_back(std::move(call));
  // The result is settled now, not when the answer is delivered, so one queued after this call
  // goes to the next dialog.
  Result result{.Cancelled = true, .RawResult = R"({"cancelled": true})"};
  if (!DialogResults.empty()) {
    result = DialogResults.front();
    DialogResults.pop_front();
  }
  Engine::Loop::RunOnMainThread([completion, result] { completion(result); });
}

void FacebookSdkStandIn::LogInWithReadPermissions(const std::vector<std::string>&, Completion completion) {
  ShowDialog("LogIn", Engine::Tied(this, [this, completion](const Result& result) {
               // The session changes before the completion runs, which therefore sees the new
               // login. A cancelled or failed dialog leaves an earlier session in place.
               if (!result.Cancelled && result.ErrorText.empty()) Session = GrantedToken;
               completion(result);
             }));
}

void FacebookSdkStandIn::LogOut() {
  Calls.push_back("LogOut");
  Session.reset();
}

void FacebookSdkStandIn::Graph(const std::string& path, FacebookGraphQuery::MethodType,
                               const StringUtils::Query& formData, Completion completion) {
  Calls.push_back("Graph " + path + (formData.empty() ? "" : " " + StringUtils::DictionaryToQuery(formData)));
  // "me?fields=id" is looked up as "me". Without a '?', find gives npos and substr keeps the whole
  // path.
  const auto known = GraphResults.find(path.substr(0, path.find('?')));
  const Result result = known == GraphResults.end() ? Result{.ErrorText = "Unknown path"} : known->second;
  Engine::Loop::RunOnMainThread([completion, result] { completion(result); });
}

void FacebookSdkStandIn::AppRequest(const AppRequestDialog& dialog, Completion completion) {
  std::vector<std::string> filters;
  for (const auto& filter : dialog.Filters) {
    const auto* group = std::get_if<FacebookAppRequestFilterGroup>(&filter);
    filters.push_back(group ? group->Name : std::get<std::string>(filter));
  }
  ShowDialog(Engine::Format("AppRequest '{0}' to [{1}] among [{2}]", dialog.Message, StringUtils::Join(dialog.To),
                            StringUtils::Join(filters)),
             std::move(completion));
}

void FacebookSdkStandIn::FeedShare(const FeedShareDialog& dialog, Completion completion) {
  ShowDialog(Engine::Format("FeedShare '{0}' to [{1}]", dialog.LinkName, dialog.To), std::move(completion));
}

}  // namespace Veltrane
