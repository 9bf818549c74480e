#include "framework/backend/linking/facebook/facebook_requests.h"

#include <algorithm>
#include <array>

#include "framework/data/attr/json_attr_parser.h"
#include "framework/data/attr/json_attr_serializer.h"

namespace Veltrane {

namespace {

void Flatten(const AttrDic& tree, const std::string& prefix, StringUtils::Query& flat) {
  for (const auto& [key, item] : tree) {
    const std::string name = prefix.empty() ? key : prefix + "[" + key + "]";
    if (!item.IsValue()) {
      Flatten(item.AsDic(), name, flat);  // a list's keys are its indexes
    } else if (!item.IsNone()) {
      flat.Set(name, item.ToString());
    }
  }
}

}  // namespace

std::optional<Attr> ParseFacebookAnswer(std::string_view json) {
  try {
    return JsonAttrParser::SimpleParse(json);
  } catch (const std::exception&) {  // not logged: the message could quote a token
    return std::nullopt;
  }
}

std::string FacebookRequest::AdditionalDataJson() const {
  return JsonAttrSerializer().Serialize(AdditionalData);
}

bool FacebookAppRequest::AddTo(std::string_view ids) {
  const std::size_t before = To.size();
  for (const std::string_view id : Engine::Split(ids, ToSeparator)) {
    if (!id.empty() && std::ranges::find(To, id) == To.end()) To.emplace_back(id);
  }
  return To.size() > before;
}

std::optional<std::string> FacebookAppRequest::StringTo() const {
  return To.empty() ? std::nullopt : std::optional(StringUtils::Join(To, ","));
}

void FacebookAppRequest::SetStringTo(std::string_view ids) {
  To.clear();
  if (ids.empty()) return;
  for (const std::string_view id : Engine::Split(ids, ToSeparator)) To.emplace_back(id);
}

void FacebookAppRequest::SetSendObject(std::string objectId) {
  ActionType = ActionTypeSend;
  ObjectId = std::move(objectId);
}

void FacebookAppRequest::SetAskForObject(std::string objectId) {
  ActionType = ActionTypeAskFor;
  ObjectId = std::move(objectId);
}

bool FacebookAppRequest::SetResultUrl(std::string_view json) {
  const auto result = ParseFacebookAnswer(json);
  if (!result || !result->IsDic()) return false;
  ResultParams = result->AsDic();
  if (ResultParams.ContainsKey(RequestIdResultParam)) RequestId = ResultParams[RequestIdResultParam].ToString();
  RequestCancelled = ResultParams[RequestCancelledParam].ToBool() ||
                     ResultParams[RequestErrorMesageParam].ToLong() == DialogButtonCancelled;
  const Attr to = ResultParams[RequestToParam];
  for (const Attr& id : to.IsList() ? to.AsList() : AttrList::Of(to)) AddTo(id.ToValue<std::string>());
  for (const auto& [key, id] : ResultParams) {
    if (key.starts_with(RequestToParamPrefix)) AddTo(id.ToValue<std::string>());
  }
  return true;
}

std::string FacebookAppRequest::ToString() const {
  constexpr std::array kFilters{"Everybody", "AppUsers", "AppNonUsers"};
  return Engine::Format(
      "[FacebookAppRequest: RequestId={0}, Cancelled={1}, To={2} ({3}), Message={4}, Title={5}, ResultParams={6}, "
      "FrictionLess={7}, ActionType={8}, ObjectId={9}, ExcludeIds={10}, Filter={11}]",
      RequestId, RequestCancelled, StringTo().value_or(""), To.size(), Message, Title, ResultParams.ToString(),
      FrictionLess, ActionType, ObjectId, StringUtils::Join(ExcludeIds), kFilters.at(static_cast<int>(Filter)));
}

std::string FacebookWallPostAction::ToString() const {
  return Engine::Format("[FacebookWallPostAction: Name={0}, Link={1}]", Name, Link);
}

std::string FacebookWallPost::GetActionsJson() const {
  AttrList actions;
  for (const auto& action : Actions) actions.Add(AttrDic{{"name", action.Name}, {"link", action.Link}});
  return Actions.empty() ? "" : JsonAttrSerializer().Serialize(actions);
}

std::string FacebookWallPost::ToString() const {
  std::vector<std::string> actions;
  for (const auto& action : Actions) actions.push_back(action.ToString());
  return Engine::Format(
      "[FacebookWallPost: To={0}, Picture={1}, Link={2}, Name={3}, Caption={4}, Message={5}, Description={6}, "
      "PostId={7}, Actions={8}]",
      To, Picture, Link, Name, Caption, Message, Description, PostId, StringUtils::Join(actions));
}

StringUtils::Query FacebookGraphQuery::FlatParams() const {
  StringUtils::Query flat;
  Flatten(Params, "", flat);
  return flat;
}

std::string FacebookGraphQuery::ToString() const {
  constexpr std::array kMethods{"GET", "POST", "DELETE"};
  return Engine::Format("[FacebookGraphQuery: Path={0}, Method={1}, Response={2},Params={3}]", Path,
                        kMethods.at(static_cast<int>(Method)), Response.ToString(), Params.ToString());
}

}  // namespace Veltrane
