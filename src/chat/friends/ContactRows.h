#pragma once

#include "model/Friend.h"
#include "runtime/ListBase.h"
#include "screens/Pressable.h"
#include "ui/component/Group.h"
#include "ui/component/Label.h"
#include "ui/widgets/IMMessageDigital_Big.h"

namespace velmora {

// A row whose parts are centred vertically.
class ContactRow : public Pressable<Group> {
 protected:
  explicit ContactRow(double height);

  template <class Part, class... Made>
  std::shared_ptr<Part> addPart(const Made&... made) {
    const auto part = add<Part>(made...);
    part->setVerticalCenter(0);
    return part;
  }
  void addArrow();
};

// A row with a user whom the search has found.
class AddFriendItemRenderer : public ContactRow, public ItemRenderer {
 public:
  AddFriendItemRenderer();
  void setData(const std::shared_ptr<Item>& data) override;

 private:
  void drawBackground(double, double) override { drawGround(PLAIN, account_->x()); }

  std::shared_ptr<Label> account_;
};

// A row with a recent contact: name, presence, the time of the last message, and a dot if there are unread messages.
// The row updates itself when the contact changes.
class RecentContactRow : public ContactRow, public ItemRenderer {
 public:
  RecentContactRow();
  void setData(const std::shared_ptr<Item>& data) override;
  const std::shared_ptr<Friend>& contact() const { return contact_; }

 protected:
  void commitProperties() override;
  void drawBackground(double width, double height) override;

 private:
  std::shared_ptr<Friend> contact_;
  std::vector<QPropertyNotifier> follow_;
  std::shared_ptr<Label> name_, time_;
  std::shared_ptr<IMMessageDigital_Big> unread_;
};

// The button that opens the system messages, with the number of unread ones.
class SystemMsgClickItem : public ContactRow {
 public:
  static constexpr double HEIGHT = 98;

  SystemMsgClickItem();
  void setNewMsgNum(int count);

 protected:
  void drawBackground(double width, double height) override;

 private:
  std::shared_ptr<IMMessageDigital_Big> badge_;
};

}  // namespace velmora
