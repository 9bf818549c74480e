/*
 * Compares two trees into edit steps and carries out such steps on a live tree. Diff recurses
 * while both sides are lists or both are dictionaries, and records the differences under paths
 * built by AddPath. Patch hands each step to the method for its operation, which splits the path,
 * walks to the container above the last segment and changes it there. This relies on an Attr taken
 * from the tree referring to the same container as the tree does.
 */
#include "framework/extras/data/attr_patcher.h"

#include <span>
#include <stdexcept>

#include "engine/object/text.h"

namespace Veltrane {

namespace {

constexpr std::size_t kDeepest = 512;  // patches are untrusted, and tree walks recurse

// The "-" with which JSON Patch names the end of a list is no number and throws here; appending
// takes an index equal to the list's count.
int ToIndex(const std::string& segment) {
  const auto index = Engine::ParseNumber<int>(segment);
  if (!index) throw std::invalid_argument("\"" + segment + "\" is no index of a list");
  return *index;
}

// Counts the container levels below a node: 0 for a plain value or an empty container, 2 for
// [[1]].
std::size_t DepthOf(const Attr& attr) {
  std::size_t depth = 0;
  for (const Attr& item : attr.IsList() ? attr.AsList() : AttrList()) depth = std::max(depth, DepthOf(item) + 1);
  for (const auto& [key, item] : attr.IsDic() ? attr.AsDic() : AttrDic()) depth = std::max(depth, DepthOf(item) + 1);
  return depth;
}

// Only the local handle moves from level to level, so the tree stays unchanged. Without segments
// the node itself comes back, which makes the root the parent for a path such as "/coins".
Attr Walk(std::span<const std::string> segments, Attr attr) {
  for (const std::string& segment : segments) attr = attr.IsList() ? attr[ToIndex(segment)] : attr[segment];
  return attr;
}

/// A step's target: the container and the key or index in it.
struct Target {
  // "/items/2" gives the Key "2" and the list at "items" as Parent. Segments must stay declared
  // before Key, which is initialized from its last element.
  Target(std::string_view path, const Attr& data) : Segments(AttrPatcher::SplitPath(path)), Key(Segments.back()) {
    Parent = Walk(std::span(Segments).first(Segments.size() - 1), data);
  }
  std::vector<std::string> Segments;
  std::string Key;
  Attr Parent;
};

AttrDic Step(std::string_view operation, std::string_view path) {
  return {{"op", operation}, {"path", path}};
}
AttrDic Step(std::string_view operation, std::string_view path, const Attr& value) {
  return {{"op", operation}, {"path", path}, {"value", value}};
}

}  // namespace

std::vector<std::string> AttrPatcher::SplitPath(std::string_view path) {
  if (path.starts_with('/')) path.remove_prefix(1);
  // Starting with one empty segment means the result is never empty, so Target can take back()
  // even for the path "". As an example, "/a~b~0c" becomes the single segment "a/b~c".
  std::vector<std::string> segments(1);
  for (std::size_t at = 0; at < path.size(); ++at) {
    if (path[at] == '/') {
      segments.emplace_back();
    } else if (path[at] != '~') {
      segments.back() += path[at];
    } else if (path.substr(at + 1).starts_with('0')) {
      segments.back() += '~';
      // Skips the 0, which belongs to the escape and not to the key.
      ++at;
    } else {
      segments.back() += '/';
    }
  }
  return segments;
}

std::string AttrPatcher::AddPath(std::string_view path, std::string_view key) {
  std::string extended(path);
  extended += '/';
  for (char character : key) {
    if (character == '~') {
      extended += "~0";
    } else {
      extended += character == '/' ? '~' : character;
    }
  }
  return extended;
}

AttrList AttrPatcher::Diff(const Attr& origin, const Attr& to) {
  AttrList steps;
  Diff(origin, to, "", steps);
  return steps;
}

void AttrPatcher::Diff(const Attr& origin, const Attr& to, const std::string& path, AttrList& steps) {
  if (origin.IsList() && to.IsList()) {
    const AttrList before = origin.AsList(), after = to.AsList();
    const auto pathOf = [&](int index) { return AddPath(path, Engine::ToText(index)); };
    const int common = std::min(before.Count(), after.Count());
    // Lists are compared by position, not by content: [1,2,3] to [2,3] replaces items 0 and 1 and
    // removes item 2.
    for (int index = 0; index < common; ++index) Diff(before[index], after[index], pathOf(index), steps);
    // Removing from the back keeps the remaining indices valid; removing item 2 before item 3
    // would shift the latter to 2.
    for (int index = before.Count() - 1; index >= common; --index) steps.Add(Step("remove", pathOf(index)));
    // Ascending order makes each index equal to the list's count when its step is applied. The
    // clones keep the steps independent of later changes to the new tree.
    for (int index = common; index < after.Count(); ++index)
      steps.Add(Step("add", pathOf(index), after[index].Clone()));
  } else if (origin.IsDic() && to.IsDic()) {
    const AttrDic before = origin.AsDic(), after = to.AsDic();
    for (const auto& [key, item] : before) {
      const std::string inner = AddPath(path, key);
      if (after.ContainsKey(key)) {
        Diff(item, after[key], inner, steps);
      } else {
        steps.Add(Step("remove", inner, AttrValue()));
      }
    }
    for (const auto& [key, item] : after) {
      if (!before.ContainsKey(key)) steps.Add(Step("add", AddPath(path, key), item.Clone()));
    }
  } else if (origin != to) {
    // Also reached when a container changes its kind. At the root this yields a replace step with
    // an empty path, which Patch rejects.
    steps.Add(Step("replace", path, to.Clone()));
  }
}

bool AttrPatcher::Patch(const AttrList& patch, const Attr& data) {
  const auto replacesRoot = [](const Attr& step) { return step["op"] == "replace" && step["path"] == ""; };
  // Scanning the whole patch first means a rejected one has changed nothing yet.
  if (std::any_of(patch.begin(), patch.end(), replacesRoot)) return false;
  return std::all_of(patch.begin(), patch.end(), [&](const Attr& step) {
    const std::string operation = step["op"].ToString(), path = step["path"].ToString(), from = step["from"].ToString();
    const Attr value = step["value"];
    // The clone keeps the tree from sharing containers with the patch, so later edits of the tree
    // leave the patch as it was.
    if (operation == "add") return Add(path, value.Clone(), data);
    if (operation == "remove") return Remove(path, data);
    if (operation == "replace") return Replace(path, value.Clone(), data);
    if (operation == "move") return Move(from, path, data);
    if (operation == "copy") return Copy(from, path, data);
    // An unknown operation counts as a failed step and ends the patch.
    return operation == "test" && Test(path, value, data);
  });
}

Attr AttrPatcher::Get(std::string_view path, const Attr& data) {
  return Walk(SplitPath(path), data);
}

bool AttrPatcher::Add(std::string_view path, const Attr& value, const Attr& data) {
  const Target place(path, data);
  // Bounds the depth the value's innermost node would reach: 510 segments and a value of depth 2
  // pass, one level more is refused.
  if (place.Segments.size() + DepthOf(value) > kDeepest) return false;
  if (place.Parent.IsList()) return place.Parent.AsList().Insert(ToIndex(place.Key), value);
  return place.Parent.IsDic() && place.Parent.AsDic().Set(place.Key, value);
}

bool AttrPatcher::Remove(std::string_view path, const Attr& data) {
  const Target place(path, data);
  if (place.Parent.IsList()) place.Parent.AsList().RemoveAt(ToIndex(place.Key));
  if (place.Parent.IsDic()) place.Parent.AsDic().Remove(place.Key);
  return !place.Parent.IsValue();
}

bool AttrPatcher::Replace(std::string_view path, const Attr& value, const Attr& data) {
  const Target place(path, data);
  // An empty path splits into one empty segment, so without this check it would write to the key
  // "" of the root.
  if (path.empty() || place.Segments.size() + DepthOf(value) > kDeepest) return false;
  if (place.Parent.IsList()) place.Parent.AsList().Set(ToIndex(place.Key), value);  // a refused duplicate is done, too
  if (place.Parent.IsDic()) place.Parent.AsDic().Set(place.Key, value);
  return !place.Parent.IsValue();
}

bool AttrPatcher::Move(std::string_view from, std::string_view path, const Attr& data) {
  const Target place(from, data);
  if (place.Parent.IsValue()) return false;
  const Attr moved = Get(from, data);
  // Removal comes first, so the destination is resolved in the tree without the node: moving "/0"
  // to "/2" in [a,b,c] inserts into [b,c] and gives [b,c,a].
  Remove(from, data);
  const auto putBack = [&] {
    if (place.Parent.IsList()) place.Parent.AsList().Insert(ToIndex(place.Key), moved);
    if (place.Parent.IsDic()) place.Parent.AsDic().Set(place.Key, moved);
  };
  // Add can fail by returning false or by throwing, for instance on a segment that is no index;
  // either way the node goes back to its old container.
  try {
    const bool isAdded = Add(path, moved, data);
    if (!isAdded) putBack();
    return isAdded;
  } catch (...) {
    putBack();
    throw;
  }
}

bool AttrPatcher::Copy(std::string_view from, std::string_view path, const Attr& data) {
  // Cloning makes the copy independent, so editing one of the two nodes does not change the other.
  return !Target(from, data).Parent.IsValue() && Add(path, Get(from, data).Clone(), data);
}

bool AttrPatcher::Test(std::string_view path, const Attr& value, const Attr& data) {
  return Get(path, data) == value;
}

}  // namespace Veltrane
