/*
 * Wraps each message in a row object, because the list works with editable items. All rows are
 * built again when the model answers SEE_MESSAGES, and in between, events change single rows.
 * Opening and deleting are only requested here: a row goes when the model reports the deletion.
 */
#include "chat/system/SystemMessageView.h"

#include "chat/friends/FriendEvents.h"
#include "chat/system/SystemMessageEvents.h"
#include "chat/system/SystemMessageRenderer.h"
#include "ui/alerts/Hints.h"
#include "ui/styles/LabelStyles.h"

namespace velmora {
namespace {

constexpr char EDIT[] = "编辑", EDITED[] = "完成";

std::shared_ptr<SystemMessage> messageOf(const std::shared_ptr<EditableItem>& row) {
  // The cast is not checked. It holds because buildRows() puts only SystemMessageData into this
  // list.
  return static_cast<SystemMessageData&>(*row).msg;
}

}  // namespace

SystemMessageView::SystemMessageView() : Screen(SystemMessageType::SYS_MESSAGE_STR) {
  using namespace SystemMessageEvent;
  setBackgroundColor(0xF5F2F0);
  empty_ = body->add<Label>(styles::GrayLabel_30, "暂无系统消息");
  empty_->centerInParent();
  empty_->setVisible(false);

  const auto editBtn = addAction(EDIT, [this] {
    if (systemMsgListData_->empty()) return showWarning("您目前没有任何系统消息。");
    systemMsgList_->setEditing(!systemMsgList_->editing());
  });
  systemMsgList_->fillParent();
  systemMsgList_->setRenderer<SystemMessageRenderer>();
  // Rebuilding creates new row objects, but the id of a message stays the same.
  systemMsgList_->idOf = [](const Item& row) {
    return QString::number(static_cast<const SystemMessageData&>(row).msg->id);
  };
  systemMsgList_->setItems(systemMsgListData_);
  // The caption follows the list, not the tap, so it is also right when buildRows() ends the
  // editing.
  systemMsgList_->onEditing = [editBtn](bool editing) { editBtn->setText(editing ? EDITED : EDIT); };
  systemMsgList_->onOpen = [this](const auto& row) { ask(OPEN_MESSAGE, messageOf(row)); };
  systemMsgList_->onDelete = [this](const auto& row) { ask(DELETE_MESSAGE, messageOf(row)); };

  hear(MESSAGE_DELETED, [this](const Message& message) {
    // The message may have no row, for example if it arrived after the rows were last built.
    if (const auto row = rowOf(message)) systemMsgListData_->removeAt(systemMsgListData_->indexOf(row.get()));
    empty_->setVisible(systemMsgListData_->empty());
  });
  hear(FriendEvent::SENDER_NAMED, [this](const Message& message) {
    if (const auto row = rowOf(message)) systemMsgListData_->itemUpdated(row.get());
  });
  const auto see = [this] {
    ask(SEE_MESSAGES, {}, Cover::NONE, [this](const auto& messages) { buildRows(*messages); });
  };
  // The event alone does not show that this screen is in front. SEE_MESSAGES resets the number of
  // new messages, so it must not be sent while the merchant sees another screen.
  addEventListener(TOGGLE_CURRENT_VIEW, [this, see](EventObject&) {
    if (isCurrent()) see();
  });
  see();
}

void SystemMessageView::buildRows(const ListOf<SystemMessage>& messages) {
  std::vector<std::shared_ptr<SystemMessageData>> rows;
  for (const Message& message : messages.toVector())
    rows.emplace_back(std::make_shared<SystemMessageData>())->msg = message;
  // Read before the rows are replaced and set again afterwards, so that the merchant keeps their
  // place in the list.
  const double position = systemMsgList_->scrollPosition();
  systemMsgList_->setEditing(false);
  systemMsgListData_->setItems(rows);
  systemMsgList_->scrollTo(position);
  empty_->setVisible(rows.empty());
}

std::shared_ptr<SystemMessageData> SystemMessageView::rowOf(const Message& message) const {
  // Finds the row by pointer, which works because each row holds the model's own message object
  // and not a copy.
  return systemMsgListData_->find([&](const SystemMessageData& row) { return row.msg.value() == message; });
}

}  // namespace velmora
