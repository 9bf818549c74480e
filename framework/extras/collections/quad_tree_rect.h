#pragma once

#include <stdexcept>

namespace Veltrane {

struct QuadTreePoint {
  double X = 0, Y = 0;
  bool operator==(const QuadTreePoint&) const = default;
};

/// Never negative.
class QuadTreeSize {
 public:
  QuadTreeSize() = default;
  QuadTreeSize(double width, double height) : _width(width), _height(height) {
    if (width < 0 || height < 0) throw std::invalid_argument("Width and Height must be non-negative.");
  }
  double Width() const { return _width; }
  double Height() const { return _height; }
  void SetWidth(double width) {
    if (width < 0) throw std::invalid_argument("width must be non-negative.");
    _width = width;
  }
  void SetHeight(double height) {
    if (height < 0) throw std::invalid_argument("height must be non-negative.");
    _height = height;
  }
  bool operator==(const QuadTreeSize&) const = default;

 private:
  double _width = 0, _height = 0;
};

/// A rectangle whose y grows downwards.
class QuadTreeRect {
 public:
  QuadTreeRect() = default;
  QuadTreeRect(QuadTreePoint location, QuadTreeSize size) : _location(location), _size(size) {}
  QuadTreeRect(double x, double y, double width, double height) : _location{x, y} {
    if (width < 0 || height < 0) throw std::invalid_argument("width and height must be non-negative.");
    _size = {width, height};
  }

  double X() const { return _location.X; }
  double Y() const { return _location.Y; }
  double Width() const { return _size.Width(); }
  double Height() const { return _size.Height(); }
  void SetX(double x) { _location.X = x; }
  void SetY(double y) { _location.Y = y; }
  void SetWidth(double width) { _size.SetWidth(width); }
  void SetHeight(double height) { _size.SetHeight(height); }

  double Left() const { return X(); }
  double Top() const { return Y(); }
  double Right() const { return X() + Width(); }
  double Bottom() const { return Y() + Height(); }
  QuadTreePoint TopLeft() const { return _location; }
  QuadTreePoint TopRight() const { return {Right(), Top()}; }
  QuadTreePoint BottomLeft() const { return {Left(), Bottom()}; }
  QuadTreePoint BottomRight() const { return {Right(), Bottom()}; }

  // Edges are inclusive
  bool Contains(const QuadTreeRect& other) const {
    return Left() <= other.Left() && other.Right() <= Right() && Top() <= other.Top() && other.Bottom() <= Bottom();
  }
  bool Contains(QuadTreePoint point) const {
    return Left() <= point.X && point.X <= Right() && Top() <= point.Y && point.Y <= Bottom();
  }
  /// Sharing an edge is not enough.
  bool IntersectsWith(const QuadTreeRect& other) const {
    return Left() < other.Right() && other.Left() < Right() && Top() < other.Bottom() && other.Top() < Bottom();
  }
  bool operator==(const QuadTreeRect&) const = default;

 private:
  QuadTreePoint _location;
  QuadTreeSize _size;
};

}  // namespace Veltrane
