#pragma once

#include "ui/badges/CountBadge.h"
#include "ui/component/BitmapImage.h"

namespace velmora {

struct HeadImage;
struct RecentMessageListVo;

// The unread count of a row in the lists of recent messages.
class ChatListMessageDigital : public CountBadge {
 public:
  ChatListMessageDigital()
      : CountBadge({.height = 30, .padding = 8, .digits = {.color = 0xFFFFFF, .size = 20, .fontName = fonts::MEDIUM}}) {
  }
};

// The picture at the start of a row in a list of messages or customers, with the row's unread count.
class RecentListIconCom : public Group {
 public:
  RecentListIconCom();

  const QString& imgSouce() const { return imgSouce_; }
  void setImgSouce(const QString& source) { showPicture(source, nullptr); }
  int count() const { return badge_->count(); }
  void setCount(int count) { badge_->setCount(count); }
  // Shows the row's unread count and picture: the drawing that stands for the chat partner, or the icon of the message
  // feed.
  void show(const RecentMessageListVo& row);

  const std::shared_ptr<BitmapImage> btBitmapImage;  // public, so that a filter can be set on it

 private:
  void showPicture(const QString& source, const std::shared_ptr<const HeadImage>& look);

  const std::shared_ptr<ChatListMessageDigital> badge_;
  std::shared_ptr<const HeadImage> look_;  // null for a picture in its own colours
  QString imgSouce_ = "";
};

}  // namespace velmora
