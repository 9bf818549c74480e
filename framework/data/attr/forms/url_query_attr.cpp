/*
 * Turns a URL query into a tree and back. Parse cuts the text into items and passes each name's
 * segments with its value to one QueryReader, which grows its Tree item by item. A later name may
 * need another shape than an earlier one built, so nodes are replaced on the way down. Append
 * walks a tree recursively and passes the name built so far to the children.
 */
#include "framework/data/attr/forms/url_query_attr.h"

#include "engine/object/text.h"
#include "framework/data/attr/numbers/number_text.h"

namespace Veltrane {

namespace {

constexpr std::size_t kMaxQueryDepth = 512;
constexpr int kMostLeftOut = 10000;  // skipped list elements per query: a short name must not allocate much memory

using Segments = std::vector<std::string>;

// Cuts at each "[" and strips the "]" around each part: "b[c][]" gives "b", "c" and "".
Segments SplitName(std::string_view name) {
  Segments segments;
  for (std::string_view part : Engine::Split(name, '[')) {
    const std::string segment = Engine::UnescapeUrl(part);
    const std::size_t begin = segment.find_first_not_of(']');
    segments.push_back(begin == std::string::npos ? ""
                                                  : segment.substr(begin, segment.find_last_not_of(']') - begin + 1));
  }
  return segments;
}

/// The container that a segment indexes: a list for an empty or numeric one, else a dictionary.
Attr CreateAttr(const std::string& segment) {
  return segment.empty() || NumberText::Read<int>(segment) ? Attr(AttrList()) : Attr(AttrDic());
}

class QueryReader {
 public:
  AttrDic Tree;

  void Set(const Segments& segments, const Attr& value) {
    if (segments.size() > kMaxQueryDepth) throw std::out_of_range("The name nests too deeply");
    // Handles share their node, so edits through current reach Tree.
    Attr parent, current = Tree;
    for (std::size_t depth = 0; depth < segments.size();) {
      const std::string& segment = segments[depth];
      // An empty segment appends to a list, but in a dictionary it is the plain key "".
      const auto index =
          segment.empty() && current.IsList() ? current.AsList().Count() : NumberText::Read<int>(segment);
      if (current.IsValue() || (current.IsList() && !index)) {
        // An earlier name put a node here that this segment cannot index.
        const Attr replacement = current.IsList() ? Attr(current.AsDic()) : CreateAttr(segment);
        // Depth stays, so the same segment is tried again on the replacement. The root is a
        // dictionary and never gets here, so depth is at least 1. "a[]=x&a[k]=y" turns the list
        // into {"0":"x", "k":"y"}; "a=1&a[k]=y" drops the "1".
        Replace(parent, segments[depth - 1], replacement);
        current = replacement;
        continue;
      }
      const bool isLast = depth + 1 == segments.size();
      Attr next = isLast ? value : Attr();
      if (current.IsDic()) {
        AttrDic dictionary = current.AsDic();
        if (isLast || !dictionary.TryGet(segment, next)) {
          if (!isLast) next = CreateAttr(segments[depth + 1]);
          dictionary.Set(segment, next);
        }
      } else {
        AttrList list = current.AsList();
        // Must be read before Fill, which raises Count past the index. A new slot holds only
        // padding and gets a container that suits the next segment.
        const bool isNew = *index >= list.Count();
        Fill(list, *index);
        if (!isLast) next = isNew ? CreateAttr(segments[depth + 1]) : list[*index];
        list.Set(*index, next);
      }
      parent = current;
      current = next;
      ++depth;
    }
  }

 private:
  /// Pads the list with empty strings up to the index.
  void Fill(AttrList& list, int index) {
    if (index < 0) throw std::out_of_range("A list has no negative index");
    // The sum runs over all names of the query: "a[2]=x" on an empty list adds 2.
    if (index > list.Count() && (_leftOut += index - list.Count()) > kMostLeftOut)
      throw std::out_of_range("Too many elements are left out");
    while (list.Count() <= index) list.Add("");
  }

  static void Replace(const Attr& parent, const std::string& segment, const Attr& attr) {
    if (parent.IsDic()) {
      parent.AsDic().Set(segment, attr);
    } else {
      AttrList list = parent.AsList();
      // A segment without a number was empty and has just been appended, so its element is the
      // last.
      list.Set(NumberText::Read<int>(segment).value_or(list.Count() - 1), attr);
    }
  }

  std::int64_t _leftOut = 0;
};

void Append(std::string& query, const Attr& attr, const std::string& name) {
  const char* separator = "";
  if (attr.IsList()) {
    for (const Attr& item : attr.AsList()) {
      query += std::exchange(separator, "&");
      Append(query, item, name.empty() ? "" : name + "[]");
    }
  } else if (attr.IsDic()) {
    for (const auto& [key, item] : attr.AsDic()) {
      query += std::exchange(separator, "&");
      const std::string escaped = Engine::EscapeUrl(key);
      Append(query, item, name.empty() ? escaped : name + "[" + escaped + "]");
    }
  } else if (!attr.IsNone()) {
    // A null slot writes nothing between its separators, and Parse skips such an empty item.
    if (!name.empty()) query += name + "=";
    query += Engine::EscapeUrl(attr.ToString());
  }
}

}  // namespace

Attr UrlQueryAttrParser::Parse(std::string_view data) const {
  const std::string text = Engine::RepairUtf8(std::string(data));
  QueryReader reader;
  for (std::string_view item :
       Engine::Split(std::string_view(text).substr(std::min(text.find_first_not_of('?'), text.size())), '&')) {
    item = Engine::Trim(item);
    if (item.empty()) continue;
    const auto parts = Engine::Split(item, '=');
    if (parts.size() > 1) {
      reader.Set(SplitName(Engine::UnescapeUrl(parts[0])), Engine::UnescapeUrl(parts[1]));
    } else {
      // The first "" is the key in the root, the second appends: "x&y" gives {"":["x","y"]}.
      reader.Set({"", ""}, Engine::UnescapeUrl(item));
    }
  }
  return reader.Tree;
}

std::string UrlQueryAttrSerializer::Serialize(const Attr& attr) const {
  std::string query;
  Append(query, attr, "");
  return query;
}

}  // namespace Veltrane
