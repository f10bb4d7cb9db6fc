/*
 * Runs the quick reply editor as a list that is either viewed or edited. load() returns to viewing
 * and refills the list from the model; it also serves as cancel, since new replies exist only in
 * the list until confirm() sends them. The add button is a row of the same list, so methods that
 * add or remove replies end with placeAddRow(). The flag changed_ remembers stored changes until
 * the screen is left.
 */
#include "settings/replies/SettingViewFastReply.h"

#include "events/SettingsEvents.h"
#include "runtime/DLogger.h"
#include "runtime/Stage.h"
#include "settings/replies/FastReplayListItemRenderer.h"
#include "settings/replies/FastReplyModel.h"
#include "ui/styles/views/ButtonStyles.h"

namespace velmora {

// Without an opener the comparison is false, so the editor then acts as it does for the settings
// tab.
SettingViewFastReply::SettingViewFastReply(const std::optional<int>& opener)
    : Screen("快捷回复"), isForChat_(opener == CHAT) {
  DLogger::log("显示快捷回复编辑界面");
  setBackgroundColor(0xF5F2F0);
  editButton = addAction("编辑", [this] { setEditing(true); });
  okButton = addAction("完成", [this] { confirm(); });
  // The cancel button replaces the back button in edit mode, and looks like it.
  cancelButton = std::make_shared<Button>(views::BackButtonStyle, "取消");
  cancelButton->showIcon = true;
  cancelButton->setIcon("resource3_0/icon/back.png");
  cancelButton->setTop(headerBar->headBarTop);
  cancelButton->setHeight(headerBar->headBarContentHeight);
  // Cancel does nothing while a request is running, so a reload cannot mix with a pending save or
  // deletion.
  cancelButton->addEventListener(TouchEvent::CLICK, [this](EventObject&) {
    if (!busy()) load();
  });
  headerBar->addElement(cancelButton);

  addRow_->info = "添加新回复";
  addRow_->isAddNew = true;
  fastReplayList->fillParent();
  fastReplayList->setRenderer<FastReplayListItemRenderer>();
  fastReplayList->setItems(listData);
  fastReplayList->onOpen = [this](const auto& row) {
    if (row == addRow_) addNewRow();
  };
  fastReplayList->onDelete = [this](const auto& row) { remove(std::static_pointer_cast<FastReplyListData>(row)); };
  load();
}

void SettingViewFastReply::leave() {
  // The exchange comes first so that the flag is cleared whoever opened the editor.
  if (std::exchange(changed_, false) && isForChat_)
    Framework::getInstance().broadcast(IMEvent::FASTREPLY_SETTING_CHANGE);
  close();
}

void SettingViewFastReply::load() {
  setEditing(false);
  ask(FastReplyEvent::GET_REPLIES, {}, Cover::BUSY, [this](const std::vector<ChatFastReplyRow>& stored) {
    std::vector<Reply> replies;
    for (const ChatFastReplyRow& row : stored) {
      FastReplyListData& reply = *replies.emplace_back(std::make_shared<FastReplyListData>());
      reply.id = QString::number(row.id);
      reply.info = row.content;
    }
    listData->setItems(replies);
    placeAddRow();
  });
}

void SettingViewFastReply::setEditing(bool editing) {
  // The constructor gets here through load(), when the screen may not be on a stage yet, hence the
  // check. The focus is taken away only if it lies within this screen.
  if (!editing && stage() && contains(stage()->focus())) stage()->setFocus(nullptr);
  fastReplayList->setEditing(editing);
  editButton->setVisible(!editing);
  okButton->setVisible(editing);
  cancelButton->setVisible(editing);
  headerBar->returnBtn->setVisible(!editing);
}

// Adds the row for a new reply at the end of the list, or removes that row if the list has no room for another reply.
void SettingViewFastReply::placeAddRow() {
  // With three replies the add row is at place 3. A new reply inserted before it moves it to 4,
  // the maximum, so it is removed. Once a reply is dropped, the count is 3 again and the row
  // returns.
  const int place = listData->indexOf(addRow_.get());
  if (place < 0 && listData->count() < FastReplyModel::MAX_ITEMS_NUMBER) listData->append(addRow_);
  if (place >= FastReplyModel::MAX_ITEMS_NUMBER) listData->removeAt(place);
}

void SettingViewFastReply::addNewRow() {
  setEditing(true);
  const auto reply = std::make_shared<FastReplyListData>();
  reply->isNew = true;
  // The add row is the last one when it is tapped, so this puts the new reply just before it.
  listData->insertAt(listData->count() - 1, reply);
  placeAddRow();
}

void SettingViewFastReply::remove(const Reply& reply) {
  // A new reply is not in the database yet, so it only has to leave the list.
  if (reply->isNew) return drop(reply);
  ask(FastReplyEvent::DELETE_REPLY, reply->id.value().toLongLong(), Cover::BUSY, [this, reply] {
    changed_ = true;
    drop(reply);
  });
}

void SettingViewFastReply::drop(const Reply& reply) {
  // The reply may have left the list before the deletion is answered; its place is then negative.
  if (const int place = listData->indexOf(reply.get()); place >= 0) listData->removeAt(place);
  placeAddRow();
}

QStringList SettingViewFastReply::added() const {
  QStringList texts;
  for (const Reply& reply : listData->toVector())
    if (reply->isNew) texts += reply->info;
  return texts;
}

void SettingViewFastReply::confirm() {
  // The texts are captured now because load() later replaces the list. Earlier deletions also
  // count as a change here. The flag stays set, so leave() can still tell the chat.
  ask(FastReplyEvent::ADD_REPLIES, added(), Cover::BUSY, [this, added = added()] {
    changed_ |= !added.isEmpty();
    if (changed_) Framework::getInstance().broadcast(IMEvent::FAST_REPLY_CHANGED);
    load();
  });
}

}  // namespace velmora
