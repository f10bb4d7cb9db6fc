/*
 * Adapts the number of columns to the width whenever the tiles are laid out.
 */
#include "zp/parts/TileRows.h"

namespace velmora {
namespace {

constexpr int MOST_IN_A_ROW = 3;
constexpr double LEAST_TILE_WIDTH = 160;

}  // namespace

TileRows::TileRows(double horizontalGap, double verticalGap) {
  auto rows = std::make_unique<TileLayout>();
  rows->columnCount = MOST_IN_A_ROW;
  rows->horizontalGap = horizontalGap;
  rows->verticalGap = verticalGap;
  rows->justify = true;
  setLayout(std::move(rows));
  setPercentWidth(100);
}

void TileRows::updateDisplayList(double width, double height) {
  const double gap = tiles().horizontalGap;
  // The last tile needs no gap after it, so one is added to the width: with a gap of 20, 500 gives
  // 520 / 180, so 2 tiles.
  const int fitting = std::clamp(int((width + gap) / (LEAST_TILE_WIDTH + gap)), 1, MOST_IN_A_ROW);
  if (std::exchange(tiles().columnCount, fitting) != fitting) invalidateSize();
  Group::updateDisplayList(width, height);
}

}  // namespace velmora
