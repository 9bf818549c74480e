#pragma once

#include <string>

#include "engine/object/type.h"

namespace Testing {

// To see whether a record is kept whole, wherever it is written to and read from:
//
//   FillRecord(record);
//   ReadRecord(read, WriteRecord(record));
//   EXPECT_EQ(ValuesOf(read), ValuesOf(record));

/// Gives each described field, however deep, a value that a new record does not have there; no number or text comes
/// twice. Throws std::logic_error for a field that it cannot fill.
void FillRecord(const Engine::Type& type, void* record);
template <class T>
void FillRecord(T& record) {
  FillRecord(Engine::Type::Of<T>(), &record);
}

/// The value of each described field, a line each, as in `.SavedLevel.WordsFound[0] "CAT"`. They come in the order in
/// which the members are declared, however they are described.
std::string ValuesOf(const Engine::Type& type, const void* record);
template <class T>
std::string ValuesOf(const T& record) {
  return ValuesOf(Engine::Type::Of<T>(), &record);
}

}  // namespace Testing
