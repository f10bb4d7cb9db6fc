#pragma once

#include "model/SystemMessage.h"
#include "screens/Screen.h"
#include "ui/lists/EditableList.h"

namespace velmora {

// Lists the system messages, newest first. The merchant can open or delete them. New messages are added only when the
// screen comes to the front, so that no row moves under the finger.
class SystemMessageView : public Screen {
 public:
  SystemMessageView();

 private:
  using Message = std::shared_ptr<SystemMessage>;

  void buildRows(const ListOf<SystemMessage>& messages);
  std::shared_ptr<SystemMessageData> rowOf(const Message& message) const;

  const std::shared_ptr<ListOf<SystemMessageData>> systemMsgListData_ = std::make_shared<ListOf<SystemMessageData>>();
  const std::shared_ptr<EditableList> systemMsgList_ = body->add<EditableList>();
  std::shared_ptr<Label> empty_;
};

}  // namespace velmora
