#pragma once

#include <optional>
#include <string_view>

#include "framework/data/attr/attr_parser.h"
#include "framework/data/attr/stream_reader.h"

namespace Veltrane {

/// Parses documents with a token reader, which is made of the data.
template <class Reader>
class StreamReaderAttrParser : public IAttrParser {
 public:
  Attr Parse(std::string_view data) const override {
    if (auto fixed = Fix(data)) return *fixed;
    Reader reader(data);
    return StreamReaderExtensions::ParseDocument(reader);
  }

 protected:
  /// The tree of data that is no proper document and yet has a meaning.
  virtual std::optional<Attr> Fix(std::string_view) const { return std::nullopt; }
};

/// Reads JSON: `Attr config = JsonAttrParser::SimpleParse(text);`
///
/// No text at all is an empty value. A whole number is an INT when it fits, else a LONG; any other number is a DOUBLE.
/// A comment between elements of a list leaves an empty slot; one inside an object is an error.
class JsonAttrParser final : public StreamReaderAttrParser<JsonStreamReader> {
 public:
  static Attr SimpleParse(std::string_view data) { return JsonAttrParser().Parse(data); }

 private:
  std::optional<Attr> Fix(std::string_view data) const override;
};

}  // namespace Veltrane
