#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "framework/data/attr/attr.h"

namespace Veltrane {

/// Turns the difference between two data trees into a list of steps, and applies such steps to a tree in place:
///
///   AttrList steps = AttrPatcher::Diff(old, current);  // [{"op":"replace", "path":"/coins", "value":5}]
///   AttrPatcher::Patch(steps, copyOfOld);              // now equal to current
///
/// The steps are those of JSON Patch, except for path escaping: a "/" in a key is "~", a "~" is "~0". A path addresses
/// a node below the root; the root itself is never replaced.
///
/// A single step returns false when its target does not exist. A list segment that is not a number throws
/// std::invalid_argument, an index out of range std::out_of_range.
class AttrPatcher {
 public:
  /// Applies the steps in order and returns false at the first failure, without rolling back. A patch that would
  /// replace the root is rejected as a whole.
  static bool Patch(const AttrList& patch, const Attr& data);
  static AttrList Diff(const Attr& origin, const Attr& to);
  /// Appends the steps for the two subtrees at `path`.
  static void Diff(const Attr& origin, const Attr& to, const std::string& path, AttrList& steps);

  /// The node at a path; an empty value when there is none.
  static Attr Get(std::string_view path, const Attr& data);
  static bool Add(std::string_view path, const Attr& value, const Attr& data);
  static bool Remove(std::string_view path, const Attr& data);
  static bool Replace(std::string_view path, const Attr& value, const Attr& data);
  static bool Move(std::string_view from, std::string_view path, const Attr& data);
  static bool Copy(std::string_view from, std::string_view path, const Attr& data);
  static bool Test(std::string_view path, const Attr& value, const Attr& data);

  static std::vector<std::string> SplitPath(std::string_view path);
  static std::string AddPath(std::string_view path, std::string_view key);
};

}  // namespace Veltrane
