#pragma once

#include <map>

#include "engine/core/Asset.h"
#include "engine/drawing/Picture.h"
#include "engine/drawing/Visual.h"

namespace Engine {

/// What a cell of a tile map holds. Games derive tiles that tell more.
class Tile : public Asset {
 public:
  PictureRef picture;
};

/// A place on the grid of a tile map, y up.
struct Cell {
  int x = 0, y = 0, z = 0;

  auto operator<=>(const Cell&) const = default;
};

/// A block of cells.
struct CellBounds {
  Cell min, size;

  /// The index of a cell, counted from `min`, when the block is read row by row.
  int Flatten(Cell cell) const { return cell.x + (cell.y + cell.z * size.y) * size.x; }
  Cell Absolute(Cell cell) const { return {min.x + cell.x, min.y + cell.y, min.z + cell.z}; }
};

/// A grid of tiles in the play field. Cell 0,0 has its lower left corner at the object's place.
class Tilemap : public Visual {
 public:
  explicit Tilemap(Vec2 cellSize = {1, 1}) : _cellSize(cellSize) {}

  /// An empty `tile` clears the cell.
  void SetTile(Cell cell, const Ref<Tile>& tile);
  /// Sets a tile for each character that the legend knows. The last row is that of cell 0,0.
  void SetTiles(const std::vector<std::string_view>& rows, const std::map<char, Ref<Tile>>& legend);
  Ref<Tile> GetTile(Cell cell) const;

  /// The smallest block that holds all used cells.
  CellBounds cellBounds() const;
  Vec3 GetCellCenterLocal(Cell cell) const { return Vec2{cell.x + .5f, cell.y + .5f} * _cellSize; }
  /// Column by column from the left, each from below.
  void ForEachUsedCell(const std::function<void(Tile&, Cell)>& action) const;

  void Draw(Painter& painter) const override;

 private:
  Rect AreaOf(Cell cell) const { return Rect::Around(GetCellCenterLocal(cell).xy(), _cellSize); }

  const Vec2 _cellSize;
  std::map<Cell, Ref<Tile>> _tiles;
};

}  // namespace Engine
