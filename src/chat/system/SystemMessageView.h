#pragma once

#include "model/SystemMessage.h"
#include "screens/Screen.h"
#include "ui/lists/EditableList.h"

namespace velmora {

// The system messages, newest first, to be opened or deleted. One that comes meanwhile moves no row under the finger:
// it is listed when the screen is next in front.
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
