/*
 * Draws a row of the contact tree in one of two shapes: a record without a uid is a group, one
 * with a uid a contact. setData() subscribes to the record's properties, and a change merely marks
 * the row as outdated. commitProperties() then copies the values into the parts and requests a new
 * layout. Both shapes use the same set of parts and hide or empty those they don't need, so one
 * row object can show either.
 */
#include "chat/hub/NewFriendListRenderer.h"

#include "chat/ChatStyles.h"
#include "ui/styles/views/LabelStyles.h"

namespace velmora {
namespace {

constexpr Style NAME{.color = 0x40352D, .size = 34, .fontName = fonts::LIGHT, .maxLines = 1};
constexpr double FRIEND_MARGIN = 24, MARK = 30, FRIEND_GAP = 16, DOT = 14, UNREAD = 20, PRESENCE = 48;

}  // namespace

NewFriendListRenderer::NewFriendListRenderer()
    : category(add<Label>(NAME)),
      info(add<Label>(views::NewFriendListRenderInfoStyle)),
      disclosure(add<IMNextIcon>()),
      presence(add<IMFriendStateIcon>()),
      unread(add<IMMessageDigital_Big>()) {
  mouseChildren = false;
  unread->hideTheInfo();
}

void NewFriendListRenderer::setData(const std::shared_ptr<Item>& data) {
  const auto contact = std::dynamic_pointer_cast<Friend>(data);
  // Null or a record of another type is ignored, and the row keeps its former contact.
  if (!contact) return;
  data_ = contact;
  // Ends the subscriptions to the former record; otherwise a reused row would still react to it.
  follow_.clear();
  const auto changed = [this] { invalidateProperties(); };
  follow_.push_back(contact->showName.addNotifier(changed));
  follow_.push_back(contact->isOpen.addNotifier(changed));
  for (QProperty<int>* field : {&contact->onLineNum, &contact->msgNum, &contact->status, &contact->mobileStatus})
    follow_.push_back(field->addNotifier(changed));
  invalidateProperties();
  // A group is 88 high and a contact 108, so a reused row may need a new height.
  invalidateSize();
}

void NewFriendListRenderer::commitProperties() {
  Pressable::commitProperties();
  if (!data_) return;
  category->setText(data_->showName);
  info->setText(isGroup() ? QString("%1/%2").arg(data_->onLineNum.value()).arg(data_->children.count()) : QString());
  disclosure->setVisible(isGroup());
  disclosure->setState(data_->isOpen ? "open" : "close");
  presence->setState(data_->status);
  presence->setMobileState(data_->mobileStatus);
  presence->setVisible(!isGroup() && data_->isOnline());
  unread->setMessageNumber(data_->msgNum);
  invalidateDisplayList();
}

void NewFriendListRenderer::layoutContents(double width, double height) {
  const double left = FRIEND_MARGIN + MARK + FRIEND_GAP;
  const auto place = [&](Element& part, double x, double wide, double high) {
    setElementSize(part, wide, high);
    setElementPosition(part, x, std::round((height - high) / 2));
  };
  place(*disclosure, FRIEND_MARGIN, MARK, MARK);
  // Places the parts from the right edge inwards and leaves the rest to the name. For a contact in
  // a row 750 wide, presence starts at 750 - 24 - 48 = 678 and unread at 678 - 16 - 20 = 642; the
  // name begins at 70 and gets 642 - 16 - 70 = 556.
  double right = width - FRIEND_MARGIN;
  if (isGroup()) {
    right -= getElementPreferredWidth(*info);
    place(*info, right, getElementPreferredWidth(*info), getElementPreferredHeight(*info));
  } else {
    right -= PRESENCE;
    place(*presence, right, PRESENCE, PRESENCE);
  }
  right -= FRIEND_GAP + UNREAD;
  place(*unread, right, UNREAD, UNREAD);
  place(*category, left, std::max(0.0, right - FRIEND_GAP - left), getElementPreferredHeight(*category));
}

void NewFriendListRenderer::drawBackground(double, double height) {
  drawGround(isGroup() ? 0xF5F2F0 : PLAIN, isGroup() ? 0 : category->x());
  if (data_ && !isGroup()) {
    // The dot is centred in the space that a group uses for its disclosure icon: x = 24 + 30 / 2 =
    // 39, with radius 7.
    graphics().beginFill(data_->isOnline() ? 0x5FB878 : 0xD5CFC9);
    graphics().drawCircle(FRIEND_MARGIN + MARK / 2, height / 2, DOT / 2);
  }
}

}  // namespace velmora
