/*
 * Turns a raw reply into a GithubResponse: the body goes through the JSON parser, and the Link
 * header becomes the map of URLs that paging follows.
 */
#include "framework/extras/github/github_client.h"

#include "engine/object/text.h"
#include "framework/data/attr/json_attr_parser.h"

namespace Veltrane {

namespace {
/// The text between a prefix and a last letter; null for a text of another form.
std::optional<std::string> Between(std::string_view text, std::string_view prefix, char last) {
  // The size test keeps the prefix's own last letter from counting as the closing one: a bare
  // rel=" both starts and ends as asked.
  if (text.size() <= prefix.size() || !text.starts_with(prefix) || !text.ends_with(last)) return std::nullopt;
  return std::string(text.substr(prefix.size(), text.size() - prefix.size() - 1));
}
}  // namespace

GithubResponse GithubResponse::Parse(std::string_view body, std::string_view linkHeader) {
  return {JsonAttrParser::SimpleParse(body), ParseLinksHeader(linkHeader)};
}

GithubResponse::LinkMap GithubResponse::ParseLinksHeader(std::string_view header) {
  LinkMap links;
  for (const std::string_view link : Engine::Split(header, ',')) {
    std::optional<std::string> url, relation;
    for (const std::string_view piece : Engine::Split(link, ';')) {
      if (!url) url = Between(Engine::Trim(piece), "<", '>');
      if (!relation) relation = Between(Engine::Trim(piece), "rel=\"", '"');
    }
    // An entry that lacks its URL or its relation is dropped, and the others are still used.
    if (url && relation) links.Set(*relation, *url);
  }
  return links;
}

}  // namespace Veltrane
