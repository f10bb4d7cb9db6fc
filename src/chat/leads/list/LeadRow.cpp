#include "chat/leads/list/LeadRow.h"

namespace velmora {
namespace {

constexpr double LEAD_ROW_HEIGHT = 117, EDGE = 24, LINES_LEFT = 120, LINES_GAP = 4, COLUMN_GAP = 12;
constexpr double ARROW_ROOM = 60, NEW_MARK_SIZE = 52;

// Adds a line with two texts. If there is not enough room for both, the first one is cut.
template <class Text>
std::pair<std::shared_ptr<Text>, std::shared_ptr<Label>> addPair(VGroup& lines, const Style& first, const Style& last) {
  const auto line = lines.add<HGroup>();
  line->setPercentWidth(100);
  line->setGap(COLUMN_GAP);
  line->setVerticalAlign(BoxLayout::MIDDLE);
  const auto text = line->add<Text>(first);
  text->setPercentWidth(100);
  return {text, line->add<Label>(last)};
}

}  // namespace

LeadRow::LeadRow(const Style& lineStyle)
    : SlidingRow({.height = LEAD_ROW_HEIGHT}),
      face_(content->add<RecentListIconCom>()),
      lines_(content->add<VGroup>()),
      arrow_(content->add<BitmapImage>("resource3_0/icon/rightArrow.png")),
      newMark_(content->add<BitmapImage>("resource3_0/icon/icon_new.png")) {
  face_->setMiddleLeft(EDGE);
  lines_->setMiddleLeft(LINES_LEFT);
  lines_->setGap(LINES_GAP);
  std::tie(name_, time_) = addPair<Label>(*lines_, styles::BlackLabel_34_title, styles::GrayLabel_30_number);
  std::tie(line_, status_) = addPair<TailedLabel>(*lines_, lineStyle, styles::GrayLabel_26);
  arrow_->setMiddleRight(EDGE);
  newMark_->setRight(0);
  newMark_->setTop(0);
  newMark_->setSize(NEW_MARK_SIZE, NEW_MARK_SIZE);
}

void LeadRow::show(const Shown& shown) {
  const bool hasArrow = shown.status.isEmpty();
  showFace(shown.uid);
  name_->setText(shown.name + (shown.isOnline ? "(在线)" : "(离线)"));
  time_->setText(shown.time);
  line_->setText(shown.line, shown.lineEnd);
  status_->setText(shown.status);
  if (shown.statusStyle) status_->setStyle(*shown.statusStyle);
  lines_->setRight(hasArrow ? ARROW_ROOM : EDGE);
  arrow_->setVisible(hasArrow && !data()->isEditting);
  newMark_->setVisible(shown.isNew);
}

void LeadRow::showFace(const QString& uid) {
  const auto look = RandomImage::getInstance().getImage(uid);
  if (std::exchange(look_, look) == look) return;
  face_->btBitmapImage->setFilter([look](const QImage& drawing) { return look->colored(drawing); });
  face_->setImgSouce(look->url);
}

}  // namespace velmora
