#pragma once

#include <istream>
#include <iterator>
#include <optional>
#include <string>
#include <string_view>

#include "framework/data/attr/attr_parser.h"
#include "framework/data/attr/stream_reader.h"

namespace Veltrane {

/// Parses documents with a token Reader constructed from the data.
template <class Reader>
class StreamReaderAttrParser : public IAttrParser {
 public:
  Attr Parse(std::string_view data) const override {
    if (auto fixed = Fix(data)) return *fixed;
    Reader reader(data);
    return StreamReaderExtensions::ParseDocument(reader);
  }
  /// The rest of the stream, without Fix. Throws a SerializationError also for one that cannot be read.
  Attr ParseStream(std::istream& data) const {
    std::string text;
    try {
      if (!data) throw std::ios_base::failure("The stream has failed");
      text.assign(std::istreambuf_iterator<char>(data), {});  // throws for a folder
    } catch (...) {
      std::throw_with_nested(SerializationError("Error reading data"));
    }
    Reader reader(text);
    return StreamReaderExtensions::ParseDocument(reader);
  }

 protected:
  /// A hook for special inputs that are not valid documents but still map to a tree.
  virtual std::optional<Attr> Fix(std::string_view) const { return std::nullopt; }
};

/// Reads JSON: `Attr config = JsonAttrParser::SimpleParse(text);`
///
/// Empty input is an empty value. An integer is an INT if it fits, else a LONG; any other number is a DOUBLE, also an
/// integer beyond 64 bits: it must not cost the rest of the document.
/// A comment between elements of a list leaves an empty slot; one inside an object is an error.
class JsonAttrParser final : public StreamReaderAttrParser<JsonStreamReader> {
 public:
  static Attr SimpleParse(std::string_view data) { return JsonAttrParser().Parse(data); }

 private:
  std::optional<Attr> Fix(std::string_view data) const override;
};

}  // namespace Veltrane
