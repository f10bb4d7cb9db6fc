#pragma once

#include "ui/component/BitmapImage.h"
#include "ui/component/Label.h"

namespace velmora {

// The unread count of a row in the lists of recent messages. It hides itself at 0.
class ChatListMessageDigital : public Group {
 public:
  ChatListMessageDigital();

  int count() const { return count_; }
  void setCount(int count);

 protected:
  void drawBackground(double width, double height) override;

 private:
  const std::shared_ptr<Label> caption_;
  int count_ = 0;
};

// The picture at the head of such a row, with its unread count.
class RecentListIconCom : public Group {
 public:
  RecentListIconCom();

  const QString& imgSouce() const { return imgSouce_; }
  void setImgSouce(const QString& source);
  int count() const { return badge_->count(); }
  void setCount(int count) { badge_->setCount(count); }

  const std::shared_ptr<BitmapImage> btBitmapImage;  // for its filter

 private:
  const std::shared_ptr<ChatListMessageDigital> badge_;
  QString imgSouce_ = "";
};

}  // namespace velmora
