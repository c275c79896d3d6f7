#include "engine/drawing/Tilemap.h"

#include "engine/drawing/Painter.h"

namespace Engine {

void Tilemap::SetTile(Cell cell, const Ref<Tile>& tile) {
  if (tile) {
    object().bounds = _tiles.empty() ? AreaOf(cell) : object().bounds.Joined(AreaOf(cell));
    _tiles[cell] = tile;
  } else {
    _tiles.erase(cell);
  }
}

void Tilemap::SetTiles(const std::vector<std::string_view>& rows, const std::map<char, Ref<Tile>>& legend) {
  int y = int(rows.size());
  for (const std::string_view row : rows) {
    --y;
    for (int x = 0; x < int(row.size()); ++x) {
      if (const auto known = legend.find(row[x]); known != legend.end()) SetTile({x, y}, known->second);
    }
  }
}

Ref<Tile> Tilemap::GetTile(Cell cell) const {
  const auto found = _tiles.find(cell);
  return found == _tiles.end() ? nullptr : found->second;
}

CellBounds Tilemap::cellBounds() const {
  if (_tiles.empty()) return {};
  Cell min = _tiles.begin()->first, max = min;
  for (const auto& [cell, tile] : _tiles) {
    min = {std::min(min.x, cell.x), std::min(min.y, cell.y), std::min(min.z, cell.z)};
    max = {std::max(max.x, cell.x), std::max(max.y, cell.y), std::max(max.z, cell.z)};
  }
  return {min, {max.x - min.x + 1, max.y - min.y + 1, max.z - min.z + 1}};
}

void Tilemap::ForEachUsedCell(const std::function<void(Tile&, Cell)>& action) const {
  for (const auto& [cell, tile] : std::map(_tiles)) action(*tile, cell);  // the action may set tiles
}

void Tilemap::Draw(Painter& painter) const {
  for (const auto& [cell, tile] : _tiles) {
    if (tile->picture) painter.Draw(tile->picture->texture(), AreaOf(cell), tile->picture->source(), color);
  }
}

}  // namespace Engine
