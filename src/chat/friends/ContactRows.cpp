/*
 * Lays out and draws the rows for found users and recent contacts, and the entry that leads to the
 * system messages. A list hands a row its item through setData(), which also copes with null. For
 * a recent contact, setData() subscribes to the properties shown, and a change just marks the row
 * as outdated. commitProperties() then writes the texts and the unread dot, and requests a new
 * drawing for the presence dot.
 */
#include "chat/friends/ContactRows.h"

#include "chat/ChatStyles.h"
#include "contacts/KeptMessage.h"
#include "runtime/Limits.h"
#include "ui/component/BitmapImage.h"
#include "ui/styles/LabelStyles.h"
#include "utils/TimeShift.h"

namespace velmora {
namespace {

constexpr QRgb RULE_COLOR = 0xE5E0DB, ONLINE_COLOR = 0x5FB878, OFFLINE_COLOR = 0xD9D3CC;
constexpr double EDGE = 20, PART_GAP = 15;

constexpr double FOUND_HEIGHT = 87, FOUND_LEFT = 60;
constexpr int LONGEST_ACCOUNT = 10;

constexpr double RECENT_HEIGHT = 98, NAME_LEFT = 56, NAME_RIGHT = 180, TIME_RIGHT = 30, DOT_SIZE = 18;

constexpr double ENTRY_ELLIPSE = 16;
constexpr int MANY_MESSAGES = 99;

}  // namespace

ContactRow::ContactRow(double height) {
  setHeight(height);
  // Makes the row itself the target of a press on one of its labels or icons. ContactBoostView
  // depends on this to learn which contact is pressed.
  mouseChildren = false;
}

void ContactRow::addArrow() {
  addPart<BitmapImage>(QString("resource3_0/icon/rightArrow.png"))->setRight(EDGE);
}

AddFriendItemRenderer::AddFriendItemRenderer() : ContactRow(FOUND_HEIGHT) {
  account_ = addPart<Label>(styles::BlackLabel_34);
  account_->setLeft(FOUND_LEFT);
  addArrow();
}

void AddFriendItemRenderer::setData(const std::shared_ptr<Item>& data) {
  if (!data) return;
  const QString& account = static_cast<const Friend&>(*data).account();
  // An account of 10 characters is shown whole; one of 11 is cut to the limit of 10 and gets "..."
  // after it.
  account_->setText(account.size() > LONGEST_ACCOUNT ? limits::cut(account, LONGEST_ACCOUNT) + "..." : account);
}

RecentContactRow::RecentContactRow() : ContactRow(RECENT_HEIGHT) {
  name_ = addPart<Label>(views::RecentContactsLabelStyle);
  name_->setLeft(NAME_LEFT);
  // Keeps a long name from running under the time and the unread dot at the right end.
  name_->setRight(NAME_RIGHT);
  const auto end = addPart<HGroup>();
  end->setRight(TIME_RIGHT);
  end->setGap(PART_GAP);
  end->setVerticalAlign(BoxLayout::MIDDLE);
  unread_ = end->add<IMMessageDigital_Big>();
  unread_->hideTheInfo();
  unread_->setSize(DOT_SIZE, DOT_SIZE);
  time_ = end->add<Label>(styles::GrayLabel_26);
}

void RecentContactRow::setData(const std::shared_ptr<Item>& data) {
  // Ends the subscriptions to the former contact before the null check. Otherwise a row that gets
  // another contact, or none, would still react to the old one.
  follow_.clear();
  contact_ = std::static_pointer_cast<Friend>(data);
  if (!contact_) return;
  const auto changed = [this] { invalidateProperties(); };
  for (auto* const number : {&contact_->status, &contact_->mobileStatus, &contact_->msgNum})
    follow_.push_back(number->addNotifier(changed));
  for (auto* const text : {&contact_->showName, &contact_->reserve1}) follow_.push_back(text->addNotifier(changed));
  changed();
}

void RecentContactRow::commitProperties() {
  ContactRow::commitProperties();
  if (!contact_) return;
  const qint64 time = KeptMessage::timeOf(*contact_);
  name_->setText(contact_->showName);
  // A time of 0 or less means that there is none to show, so the label is emptied; it may still
  // hold the text of the former contact.
  time_->setText(time > 0 ? DistanceTimeNow::getFormatTime(time) : QString());
  unread_->setMessageNumber(std::min(contact_->msgNum.value(), 1));  // a dot, whatever the number
  // The presence dot is painted in drawBackground() and is not a child of the row, so a change of
  // status needs a new drawing.
  invalidateDisplayList();
}

void RecentContactRow::drawBackground(double, double height) {
  drawGround(PLAIN, name_->x());
  graphics().beginFill(contact_ && contact_->isOnline() ? ONLINE_COLOR : OFFLINE_COLOR);
  // In a row of height 98 the dot starts at (98 - 18) / 2 = 40 from the top. It spans 20 to 38
  // from the left and so ends before the name at 56.
  graphics().drawEllipse(EDGE, (height - DOT_SIZE) / 2, DOT_SIZE, DOT_SIZE);
}

SystemMsgClickItem::SystemMsgClickItem() : ContactRow(HEIGHT) {
  const auto parts = addPart<HGroup>();
  parts->setLeft(EDGE);
  parts->setGap(PART_GAP);
  parts->setVerticalAlign(BoxLayout::MIDDLE);
  parts->add<BitmapImage>("resource3_0/icon/systemMsg.png");
  parts->add<Label>(views::RecentContactsLabelStyle, "系统消息");
  badge_ = parts->add<IMMessageDigital_Big>();
  addArrow();
}

void SystemMsgClickItem::setNewMsgNum(int count) {
  badge_->setMessageNumber(count == MANY_MESSAGES ? count + 1 : count);  // unlike other badges, shows 99 as "99+"
}

void SystemMsgClickItem::drawBackground(double width, double height) {
  graphics().drawRoundGround(width, height, ENTRY_ELLIPSE, RULE_COLOR);
  graphics().beginFill(pressed() ? PRESSED : PLAIN);
  // Inset by 1 on each side, so that the shape drawn before stays visible as a thin border.
  graphics().drawRoundRect(1, 1, width - 2, height - 2, ENTRY_ELLIPSE);
}

}  // namespace velmora
