/*
 * Lets the user pick a car brand, then a series in a panel that slides in over the brand list, and
 * hands the result to a callback. One CarBrandChoice, shared through `marks_`, ties the parts
 * together: taps on rows write to it, and the row renderers read it to draw the shade and the
 * tick. The answers to the requests fill `brands_` and `series_`, the data behind the two lists. A
 * confirmed choice leaves through choose(), which also closes the screen.
 */
#include "car/sourcing/brands/CarBrandView.h"

namespace velmora {
namespace {

constexpr Style ALL_BRANDS_TEXT{.color = 0x665A52, .size = 30, .fontName = fonts::MEDIUM};
constexpr double ALL_BRANDS_HEIGHT = 80, ALL_BRANDS_LEFT = 20;
constexpr double SERIES_PERCENT = 60, SERIES_SECONDS = 0.5, TICK_RIGHT = 64, TICK_LINE = 4;
constexpr QRgb PANEL_EDGE = 0xCDC6C0, TICK_COLOR = 0x00FF00;
const QPolygonF TICK{{0, 0}, {10, 10}, {28, -12}};

// A row that is shaded only while its brand is selected, not because a finger is on it.
class CarBrandListItemRenderer : public ClassifyListRenderer {
 public:
  explicit CarBrandListItemRenderer(const CarBrandView::Marks& marks) : marks_(marks) {}

 protected:
  void drawBackground(double width, double height) override {
    // Compares pointers, not ids, so a reopened screen shades the row only if its list holds the
    // same object again. A series row does not equal the brand and stays unshaded.
    setMouseState(data() == marks_->selectedCarBrand);
    ClassifyListRenderer::drawBackground(width, height);
  }

  const CarBrandView::Marks marks_;
};

class SeriesListItemRenderer : public CarBrandListItemRenderer {
 public:
  using CarBrandListItemRenderer::CarBrandListItemRenderer;

 protected:
  void drawBackground(double width, double height) override {
    CarBrandListItemRenderer::drawBackground(width, height);
    // Until a series is picked, the selection is null, so without the first test a row without
    // data would match it and get a tick.
    if (!data() || data() != marks_->selectedCarSeries) return;
    QPainterPath tick;
    // TICK_RIGHT is the distance from the right edge to the start of the tick: in a row 450 wide
    // and 80 high, the tick runs from (386, 40) down to (396, 50) and up to (414, 28).
    tick.addPolygon(TICK.translated(width - TICK_RIGHT, height / 2));
    graphics().endFill();
    graphics().lineStyle(TICK_LINE, TICK_COLOR);
    graphics().drawPath(tick);
  }
};

void onRowTap(ListBase& list, std::function<void(const CarBrandVO::Pointer&)> tapped) {
  list.addEventListener(ListBase::ITEM_CLICK, [&list, tapped = std::move(tapped)](EventObject& event) {
    const int index = static_cast<IndexChangeEvent&>(event).newIndex;
    // The cast is unchecked, so a list passed to this function must hold CarBrandVO entries. Those
    // with `classifyFlag` set do not react to taps.
    const auto entry = std::static_pointer_cast<CarBrandVO>(list.items()->item(index));
    if (!entry->classifyFlag) tapped(entry);
  });
}

}  // namespace

CarBrandView::CarBrandView(const Marks& marks, std::function<void(const CarBrandChoice&)> chosen)
    : Screen("选择品牌"), marks_(marks), chosen_(std::move(chosen)) {
  setControllerId(CONTROLLER);
  setListeningBACKKey(false);
  closingMotion = MotionType::NONE;
  addAllBrandsRow();
  addLists();
  ask(CollectCarEvent::LOAD_CAR_BRAND, {}, Cover::BUSY,
      [this](const CarBrandList& brands) { brands_->setItems(ChineseSort::formatArrayFromFirstLetter(brands)); });
}

void CarBrandView::addAllBrandsRow() {
  const auto allBrandGroup = body->add<Group>();
  allBrandGroup->setBackgroundColor(0xFFFFFF);
  allBrandGroup->fillWidth(ALL_BRANDS_HEIGHT);
  const auto label = allBrandGroup->add<Label>(ALL_BRANDS_TEXT, "全部品牌");
  label->setMiddleLeft(ALL_BRANDS_LEFT);
  allBrandGroup->addEventListener(TouchEvent::CLICK, [this](EventObject&) {
    // This choice holds only a new entry, without an id or a series. `marks_` is not changed, so
    // an earlier selection stays marked there.
    const auto all = std::make_shared<CarBrandVO>();
    all->text = "全部";
    choose({all});
  });
}

void CarBrandView::addLists() {
  const auto listGroup = body->add<Group>();
  listGroup->fillBetween(ALL_BRANDS_HEIGHT, 0);
  // While the series panel slides in, part of it lies beyond the right edge of this group and must
  // not be drawn there.
  listGroup->setClipped(true);

  const auto brandList = listGroup->add<ClassifyIndexList>();
  brandList->fillParent();
  brandList->setItemRenderer<CarBrandListItemRenderer>(marks_);
  brandList->list->setItems(brands_);
  onRowTap(*brandList->list, [this](const CarBrandVO::Pointer& brand) { markBrand(brand); });

  seriesPanel_ = listGroup->add<Group>();
  seriesPanel_->setBackgroundColor(0xFFFFFF);
  seriesPanel_->setPercentWidth(SERIES_PERCENT);
  seriesPanel_->setPercentHeight(100);
  seriesPanel_->setVisible(false);
  const auto seriesList = seriesPanel_->add<List>();
  seriesList->fillParent();
  seriesList->setRenderer<SeriesListItemRenderer>(marks_);
  seriesList->setItems(series_);
  onRowTap(*seriesList, [this](const CarBrandVO::Pointer& series) {
    marks_->selectedCarSeries = series;
    choose(*marks_);
  });
  const auto edge = seriesPanel_->add<Group>();
  edge->setBackgroundColor(PANEL_EDGE);
  edge->setWidth(1);
  edge->setPercentHeight(100);
}

// A different brand replaces the whole choice, which also drops the series picked for the former
// one, and the old series rows go before the new ones arrive. A tap on the brand that is already
// selected keeps the picked series, but still opens the panel and asks for the list. This is
// needed on a reopened screen, where the panel starts hidden, and after a failed load.
void CarBrandView::markBrand(const CarBrandVO::Pointer& brand) {
  if (const auto former = marks_->selectedCarBrand; former != brand) {
    *marks_ = {brand};
    brands_->itemUpdated(former.get());
    brands_->itemUpdated(brand.get());
    series_->clear();
  }
  if (!seriesPanel_->visible()) slideSeriesIn();
  ask(CollectCarEvent::LOAD_CAR_SERIES, brand, Cover::BUSY,
      [this](const CarBrandList& series) { series_->setItems(series); });
}

void CarBrandView::slideSeriesIn() {
  // A negative distance lies outside the right edge: a panel 450 wide moves from -450 to 0. It
  // gets this position before it becomes visible, so that it does not flash up at its final place.
  const double outside = -seriesPanel_->width();
  seriesPanel_->setRight(outside);
  seriesPanel_->setVisible(true);
  slide_.run(outside, 0, {SERIES_SECONDS}, [this](double right) { seriesPanel_->setRight(right); });
}

void CarBrandView::choose(const CarBrandChoice& choice) {
  // The callback refers to `choice`, which may be a temporary, so it has to run before this
  // function returns.
  closeAfter([&] { chosen_(choice); });
}

}  // namespace velmora
