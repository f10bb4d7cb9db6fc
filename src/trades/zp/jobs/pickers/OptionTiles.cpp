/*
 * Draws the benefit options as tiles and keeps track of which are ticked. The truth is in
 * selectedData: a tap changes it through flip(), and the tile then takes its look from isTicked().
 * Options are compared by id, so a differing text does not matter.
 */
#include "zp/jobs/pickers/OptionTiles.h"

#include "ui/component/Label.h"
#include "zp/ZPStyles.h"
#include "zp/parts/TileRows.h"

namespace velmora {
namespace {

constexpr double TILE_HEIGHT = 75, TILE_GAP = 20, TILES_MARGIN = 30, TILE_PADDING = 2;
constexpr QRgb TILE_TICKED = 0x66CC00, TILE_PLAIN = 0xFFFFFF, TILE_BORDER = 0xCCC5C0;
constexpr Style ZPBlackTextStyle_34{.color = 0x40352D, .size = 34, .fontName = fonts::MEDIUM, .maxLines = 1};

constexpr Style centred(Style style) {
  style.textfieldautosize = "center";
  return style;
}

class ZPJobPublishMultipleListItemRenderer : public Group {
 public:
  explicit ZPJobPublishMultipleListItemRenderer(const QString& content) {
    // Makes the tile, and not its label, the target of a tap.
    mouseChildren = false;
    setHeight(TILE_HEIGHT);
    label_->setText(content);
    label_->setSides(TILE_PADDING);
    label_->setVerticalCenter(0);
  }

  void setSelected(bool selected) {
    isSelected = selected;
    label_->setStyle(centred(selected ? styles::WhiteText_34 : ZPBlackTextStyle_34));
    // The new style changes just the label. The ground is painted in drawBackground(), which has
    // to run again.
    invalidateDisplayList();
  }

 private:
  void drawBackground(double width, double height) override {
    const double line = fromPixels(1);
    // The border is what remains visible of this ground after the smaller rectangle is drawn over
    // it. With a line of 0.5, a tile of 200 by 75 gets an inner rectangle of 199 by 74.
    graphics().drawGround(width, height, TILE_BORDER);
    graphics().beginFill(isSelected ? TILE_TICKED : TILE_PLAIN);
    graphics().drawRect(line, line, width - 2 * line, height - 2 * line);
  }

  const std::shared_ptr<Label> label_ = add<Label>();
  bool isSelected = false;
};

}  // namespace

OptionTiles::OptionTiles(const JobOptions& selection) : selectedData(selection) {
  setPercentWidth(100);
  setPadding(TILES_MARGIN, TILES_MARGIN);
}

void OptionTiles::show(const JobOptions& options) {
  const auto rows = add<TileRows>(TILE_GAP, TILE_GAP);
  for (const ZPJobListItemVO& option : options) {
    auto& tile = *rows->add<ZPJobPublishMultipleListItemRenderer>(option.content);
    tile.setSelected(isTicked(option));
    // The listener belongs to the tile, so it can hold a reference to it. The option is copied,
    // because the list it comes from may be gone by the time of a tap.
    tile.addEventListener(TouchEvent::CLICK, [this, &tile, option](EventObject&) {
      flip(option);
      tile.setSelected(isTicked(option));
    });
  }
}

bool OptionTiles::isTicked(const ZPJobListItemVO& option) const {
  return std::ranges::count(selectedData, option.id, &ZPJobListItemVO::id) > 0;
}

void OptionTiles::flip(const ZPJobListItemVO& option) {
  // removeIf() returns the number of removed entries, and 0 means that the option was not ticked.
  // From [1, 3], flipping 1 gives [3], and flipping it again gives [3, 1], so an option ticked
  // anew moves to the end.
  if (!selectedData.removeIf([&](const ZPJobListItemVO& one) { return one.id == option.id; }))
    selectedData.append(option);
}

}  // namespace velmora
