/*
 * Combines a row's picture with its unread badge. `show()` chooses the picture from the row, and
 * `showPicture()` changes the filter and the source only where they differ from the current ones.
 */
#include "ui/badges/RecentListIconCom.h"

#include "model/MessageFeed.h"
#include "utils/RandomImage.h"

namespace velmora {
namespace {

constexpr double WIDTH = 85, HEIGHT = 95, PICTURE = 75;

}  // namespace

RecentListIconCom::RecentListIconCom()
    : btBitmapImage(std::make_shared<BitmapImage>()), badge_(std::make_shared<ChatListMessageDigital>()) {
  setSize(WIDTH, HEIGHT);
  btBitmapImage->setScaleMode(Picture::LETTERBOX);
  btBitmapImage->setSize(PICTURE, PICTURE);
  btBitmapImage->setMiddleLeft(0);
  addElement(btBitmapImage);
  badge_->setRight(0);
  badge_->setTop(0);
  addElement(badge_);
}

void RecentListIconCom::show(const RecentMessageListVo& row) {
  // A chat row without a partner or uid falls back to the feed's icon.
  const bool isPartner =
      row.type == RecentMessageType::RECENT_MESSAGE_CHATMESSAGE && row.partner && !row.partner->uid.isEmpty();
  const auto look = isPartner ? RandomImage::getInstance().getImage(row.partner->uid) : nullptr;
  showPicture(look ? look->url : MessageFeed::iconOf(row.type), look);
  setCount(row.newMessageCount);
}

void RecentListIconCom::showPicture(const QString& source, const RandomImage::Look& look) {
  // The filter is handled before the source check, since two looks may differ in colour while
  // sharing one drawing. The lambda holds its own copy of `look`.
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
