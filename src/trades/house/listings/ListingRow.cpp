#include "house/listings/ListingRow.h"

#include "ui/styles/LabelStyles.h"

namespace velmora {
namespace {

constexpr double TALL_ROW = 164, SHORT_ROW = 117;
constexpr double TITLE_TOP = 14, DATE_TOP = 18, DATE_ROOM = 104, HOUSE_INFO_TOP = 64;
constexpr double LAST_LINE_HEIGHT = 40, LAST_LINE_BOTTOM = 14, LAST_LINE_GAP = 14, TICK_ROOM = 68;
constexpr double TAG_PADDING = 8, TAG_CORNER = 8, LOCKED_TICK_ALPHA = 0.3;
constexpr int COMMUNITY_LETTERS = 10;
constexpr QRgb LISTING_GROUND = 0xFFFFFF, LISTING_PRESSED = 0xE0DBD7, LISTING_LINE = 0xCCC5C0;
constexpr QRgb TAG_QUIET = 0xB2ACA8, TAG_RUNNING = 0xFEAE22;

constexpr std::pair<bool HousePostLstData::*, const char*> LISTING_BADGES[] = {
    {&HousePostLstData::isBidding, "resource3_0/house/jing.png"},
    {&HousePostLstData::isIntelligent, "resource3_0/house/zhi.png"},
    {&HousePostLstData::isTop, "resource3_0/house/ding.png"}};

QString houseInfoOf(const HousePostLstData& listing) {
  if (listing.community.isEmpty()) return listing.price;
  return listing.community.left(COMMUNITY_LETTERS) + QChar(0x3000) + listing.price;
}

void giveRoomIf(bool shown, Element& part) {
  part.setVisible(shown);
  part.setIncludeInLayout(shown);
}

}  // namespace

// A few white words on a rounded ground.
class ListingRow::Tag : public HGroup {
 public:
  Tag() {
    setPaddingLeft(TAG_PADDING);
    setPaddingRight(TAG_PADDING);
    label_->_fixLength = true;
  }

  void show(const QString& text, QRgb ground) {
    giveRoomIf(!text.isEmpty(), *this);
    label_->setText(text);
    setBackgroundColor(ground);
  }

 protected:
  void drawBackground(double width, double height) override {
    graphics().clear();
    graphics().beginFill(backgroundColor());
    graphics().drawRoundRect(0, 0, width, height, TAG_CORNER);
  }

 private:
  const std::shared_ptr<Label> label_ = add<Label>(styles::WhiteLabel_26);
};

ListingRow::ListingRow(const ListingKind* kind, std::shared_ptr<const Ticks> ticks)
    : RecordRow(TALL_ROW),
      kind_(*kind),
      ticks_(std::move(ticks)),
      following_(ticks_->onChange([this] { invalidateProperties(); })) {
  mouseChildren = false;
  for (const char* type : {TouchEvent::DOWN, TouchEvent::UP, TouchEvent::OUT})
    addEventListener(type, listener(this, &ListingRow::onTouch));

  tick_ = content->add<BitmapImage>();
  tick_->setLeft(MARGIN);
  tick_->setVerticalCenter(0);
  text_ = content->add<Group>();
  text_->setRight(MARGIN);
  text_->setPercentHeight(100);

  const auto addLine = [this](const Style& style, double top, double right) {
    const auto line = text_->add<Label>(style);
    line->_fixLength = true;
    line->setTop(top);
    line->setRight(right);
    return line;
  };
  title_ = addLine(styles::BlackLabel_34_title, TITLE_TOP, DATE_ROOM);
  title_->setLeft(0);
  time_ = addLine(styles::GrayLabel_30_number, DATE_TOP, 0);
  houseInfo_ = addLine(styles::GrayLabel_30, HOUSE_INFO_TOP, 0);
  houseInfo_->setLeft(0);
  addLastLine();
}

void ListingRow::addLastLine() {
  const auto addEnd = [this] {
    const auto end = text_->add<HGroup>();
    end->setBottom(LAST_LINE_BOTTOM);
    end->setHeight(LAST_LINE_HEIGHT);
    end->setGap(LAST_LINE_GAP);
    end->setVerticalAlign(BoxLayout::MIDDLE);
    return end;
  };
  const auto left = addEnd(), right = addEnd();
  right->setRight(0);
  tag_ = (kind_.tagPlace == ListingKind::AT_THE_RIGHT ? right : left)->add<Tag>();
  yesterdayCount_ = left->add<Label>(styles::GrayLabel_30);
  if (kind_.showsBadges)
    for (const auto& [flag, picture] : LISTING_BADGES) badges_.emplace_back(flag, right->add<BitmapImage>(picture));
}

void ListingRow::show(const HousePostLstData& listing) {
  title_->setText(listing.title.isEmpty() ? "(暂无标题)" : listing.title);
  time_->setText(listing.time);
  houseInfo_->setText(houseInfoOf(listing));
  yesterdayCount_->setText("昨日浏览" + QString::number(listing.viewNum));
  const bool runs = kind_.tagPlace == ListingKind::AT_THE_RIGHT && listing.isPromotionUseing;
  tag_->show(kind_.tag ? kind_.tag(listing) : QString(), runs ? TAG_RUNNING : TAG_QUIET);
  for (const auto& [flag, badge] : badges_) giveRoomIf(listing.*flag, *badge);
  showTick(listing);
}

void ListingRow::showTick(const HousePostLstData& listing) {
  tick_->setVisible(ticks_->areShown());
  text_->setLeft(textLeft());
  invalidateDisplayList();
  if (!ticks_->areShown()) return;
  const bool isOpen = kind_.batch->takes(listing);
  tick_->setAlpha(isOpen ? 1 : LOCKED_TICK_ALPHA);
  tick_->setSource(isOpen && ticks_->has(listing.tid) ? "resource3_0/icon/radioSelectd.png"
                                                      : "resource3_0/icon/radioNormal.png");
}

double ListingRow::textLeft() const {
  return ticks_->areShown() ? MARGIN + TICK_ROOM : MARGIN;
}

void ListingRow::measure() {
  RecordRow::measure();
  if (data() && !isPrompt() && houseInfoOf(record<HousePostLstData>()).isEmpty())
    setMeasuredSize(measuredWidth(), SHORT_ROW);
}

void ListingRow::drawBackground(double width, double height) {
  graphics().clear();
  if (isPrompt()) return;
  graphics().beginFill(pressed_ ? LISTING_PRESSED : LISTING_GROUND);
  graphics().drawRect(0, 0, width, height);
  graphics().beginFill(LISTING_LINE);
  graphics().drawRect(textLeft(), height - 1, width - textLeft(), 1);
}

void ListingRow::onTouch(TouchEvent& event) {
  pressed_ = event.type() == QLatin1String(TouchEvent::DOWN);
  invalidateDisplayList();
}

}  // namespace velmora
