/*
 * Provides pooled pieces with one number each, a codec that writes them whole or as a difference,
 * and a printer for comparing collections. A difference is steered by a single dirty bit: Compare
 * sets it, and the writing Serialize and the reading Parse each consult it before touching the
 * stream.
 */
#pragma once

#include "framework/extras/pooling/pooled_collection_serializer.h"

namespace Veltrane::TestPieces {

struct Piece : Engine::Object, ICopyable, IRecyclable {
  static void Describe(Engine::TypeBuilder<Piece>&) {}
  bool Copy(const Engine::Object& other) override {
    // Demands the very same class: a Rook is a Piece too, but a Pawn refuses to copy it.
    if (typeid(other) != typeid(*this)) return false;
    Column = static_cast<const Piece&>(other).Column;
    return true;
  }
  void OnSpawn(IObjectPool*) override {}
  // A piece that is used again must not show its former column.
  void OnRecycle(IObjectPool*) override { Column = 0; }
  std::int32_t Column = 0;
};
struct Pawn : Piece {
  static void Describe(Engine::TypeBuilder<Pawn>& type) { type.Base<Piece>(); }
};
struct Rook : Piece {
  static void Describe(Engine::TypeBuilder<Rook>& type) { type.Base<Piece>(); }
};

using Pieces = PooledCollection<Piece>;

template <class K>
struct PieceCodec : IDiffWriteSerializer<K>, IDiffReadParser<K> {
  void Serialize(const K& piece, IWriter& writer) override { writer.Write(piece.Column); }
  void Compare(const K& piece, const K& old, Bitset& dirty) override { dirty.SetDiff(piece.Column, old.Column); }
  void Serialize(const K& piece, const K&, IWriter& writer, Bitset& dirty) override {
    if (dirty.Get()) writer.Write(piece.Column);
  }
  std::shared_ptr<K> Parse(IReader& reader) override {
    auto piece = std::make_shared<K>();
    piece->Column = reader.ReadInt32();
    return piece;
  }
  std::shared_ptr<K> Parse(const std::shared_ptr<K>& old, IReader& reader, Bitset& dirty) override {
    // Changes the old piece in place, and has to take the bit and the number in the order in which
    // Serialize wrote them.
    if (dirty.Get()) old->Column = reader.ReadInt32();
    return old;
  }
  int GetDirtyBitsSize(const K&) override { return 1; }
};

/// For a serializer or a parser.
inline void RegisterCodecs(auto& side) {
  // The numbers have to agree on both ends, which sharing this function ensures.
  side.template Register<Pawn>(5, std::make_shared<PieceCodec<Pawn>>());
  side.template Register<Rook>(2, std::make_shared<PieceCodec<Rook>>());
}

/// "P1 P4 R2 ": by class, since a diff keeps only the order within a class.
inline std::string Show(const Pieces& pieces) {
  std::string text;
  for (const auto& pawn : pieces.GetAll<Pawn>()) text += "P" + std::to_string(pawn->Column) + " ";
  for (const auto& rook : pieces.GetAll<Rook>()) text += "R" + std::to_string(rook->Column) + " ";
  return text;
}

}  // namespace Veltrane::TestPieces
