#pragma once

#include <optional>
#include <string>
#include <vector>

#include "framework/data/attr/attr.h"
#include "framework/util/text/string_utils.h"

namespace Veltrane {

/// An answer of the network; null for what is no JSON.
std::optional<Attr> ParseFacebookAnswer(std::string_view json);

struct FacebookRequest {
  AttrDic AdditionalData;
  std::string AdditionalDataJson() const;
};

struct FacebookAppRequestFilterGroup {
  std::string Name;
  std::vector<std::string> UserIds;
};

/// An invitation, and what came of it.
struct FacebookAppRequest : FacebookRequest {
  enum class FilterType { Everybody, AppUsers, AppNonUsers };
  /// A kind of recipients, or a group that the dialog offers.
  using FilterEntry = std::variant<std::string, FacebookAppRequestFilterGroup>;

  static constexpr const char* RequestIdResultParam = "request";
  static constexpr const char* RequestCancelledParam = "cancelled";
  static constexpr const char* RequestErrorMesageParam = "error_code";
  static constexpr const char* RequestToParam = "to";
  static constexpr const char* RequestToParamPrefix = "to[";
  static constexpr char ToSeparator = ',';
  static constexpr const char* ActionTypeSend = "send";
  static constexpr const char* ActionTypeAskFor = "askfor";
  static constexpr int DialogButtonCancelled = 4201;

  std::string RequestId;
  bool RequestCancelled = false;
  std::vector<std::string> To;
  std::string Message;
  std::string Title;
  AttrDic ResultParams;
  bool FrictionLess = false;  // this and the next two do not reach the SDK
  std::string ActionType;
  std::string ObjectId;
  std::vector<std::string> ExcludeIds;
  FilterType Filter = FilterType::Everybody;
  std::vector<FacebookAppRequestFilterGroup> FilterGroups;
  std::vector<FilterEntry> Filters;

  /// Takes ids with commas between them; false when none was new.
  bool AddTo(std::string_view ids);
  /// Null without recipients.
  std::optional<std::string> StringTo() const;
  void SetStringTo(std::string_view ids);
  // Older names of these two
  std::optional<std::string> GetTo() const { return StringTo(); }
  void SetTo(std::string_view ids) { SetStringTo(ids); }
  void SetSendObject(std::string objectId);
  void SetAskForObject(std::string objectId);
  /// Applies the dialog's answer. False, and nothing changes, when it is no JSON object.
  bool SetResultUrl(std::string_view json);
  std::string ToString() const;
};

struct FacebookWallPostAction {
  std::string Name;
  std::string Link;

  std::string ToString() const;
};

struct FacebookWallPost : FacebookRequest {
  FacebookWallPost(std::string name, std::string message) : Name(std::move(name)), Message(std::move(message)) {}

  std::string To;  // empty or "me" for the player's own feed
  std::string Picture, Link;
  std::string Name, Caption, Message, Description;
  std::string PostId;
  std::vector<FacebookWallPostAction> Actions;

  void AddAction(std::string name, std::string link) { Actions.push_back({std::move(name), std::move(link)}); }
  /// Empty without actions.
  std::string GetActionsJson() const;
  std::string ToString() const;
};

struct FacebookGraphQuery : FacebookRequest {
  enum class MethodType { GET, POST, DELETE };

  explicit FacebookGraphQuery(std::string path = "", MethodType method = MethodType::GET)
      : Path(std::move(path)), Method(method) {}

  std::string Path;
  MethodType Method;
  AttrDic Response;
  AttrDic Params;

  void AddParam(std::string_view key, const std::string& value) { Params.Set(key, value); }
  /// As form data: nested values under "a[b]", a list's under "a[0]".
  StringUtils::Query FlatParams() const;
  bool HasResponse() const { return Response.Count() > 0; }
  std::string ToString() const;
};

}  // namespace Veltrane
