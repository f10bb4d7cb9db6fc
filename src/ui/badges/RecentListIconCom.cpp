#include "ui/badges/RecentListIconCom.h"

#include "model/MessageFeed.h"
#include "utils/RandomImage.h"

namespace velmora {
namespace {

constexpr Style ROW_DIGITS{.color = 0xFFFFFF, .size = 20, .fontName = fonts::MEDIUM, .textfieldautosize = "center"};
constexpr double BADGE = 30, PADDING = 8, WIDTH = 85, HEIGHT = 95, PICTURE = 75;

}  // namespace

ChatListMessageDigital::ChatListMessageDigital() : caption_(std::make_shared<Label>(ROW_DIGITS)) {
  setHeight(BADGE);
  setMinSize(BADGE, 0);
  setVisible(false);
  mouseEnabled = mouseChildren = false;
  // The digits keep their distance from the round ends.
  caption_->setLeft(PADDING);
  caption_->setRight(PADDING);
  caption_->setVerticalCenter(-2);
  addElement(caption_);
}

void ChatListMessageDigital::setCount(int count) {
  if (std::exchange(count_, count) == count) return;
  caption_->setText(count < 100 ? QString::number(count) : "99+");
  setVisible(count > 0);
}

void ChatListMessageDigital::drawBackground(double width, double height) {
  graphics().clear();
  graphics().beginFill(0xFF5A00);
  graphics().drawRoundRect(0, 0, width, height, height);
}

RecentListIconCom::RecentListIconCom()
    : btBitmapImage(std::make_shared<BitmapImage>()), badge_(std::make_shared<ChatListMessageDigital>()) {
  setWidth(WIDTH);
  setHeight(HEIGHT);
  btBitmapImage->setScaleMode(Picture::LETTERBOX);
  btBitmapImage->setWidth(PICTURE);
  btBitmapImage->setHeight(PICTURE);
  btBitmapImage->setLeft(0);
  btBitmapImage->setVerticalCenter(0);
  addElement(btBitmapImage);
  badge_->setRight(0);
  badge_->setTop(0);
  addElement(badge_);
}

void RecentListIconCom::show(const RecentMessageListVo& row) {
  const bool isPartner =
      row.type == RecentMessageType::RECENT_MESSAGE_CHATMESSAGE && row.partner && !row.partner->uid.isEmpty();
  const auto look = isPartner ? RandomImage::getInstance().getImage(row.partner->uid) : nullptr;
  showPicture(look ? look->url : MessageFeed::iconOf(row.type), look);
  setCount(row.newMessageCount);
}

void RecentListIconCom::showPicture(const QString& source, const RandomImage::Look& look) {
  if (std::exchange(look_, look) != look) {
    if (look)
      btBitmapImage->setFilter([look](const QImage& drawing) { return look->colored(drawing); });
    else
      btBitmapImage->setFilter(nullptr);
  }
  if (source == imgSouce_) return;
  imgSouce_ = source;
  btBitmapImage->setSource(source);
}

}  // namespace velmora
