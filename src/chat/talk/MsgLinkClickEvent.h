#pragma once

#include <any>

#include "chat/message/MsgItem.h"
#include "runtime/EventDispatcher.h"

namespace velmora {

// A tap on a link in a message. The message's box dispatches it on the message list.
class MsgLinkClickEvent : public EventObject {
 public:
  static constexpr char CLICK_LINK[] = "clicklink";

  MsgLinkClickEvent(std::shared_ptr<MsgItem> item, QString type, std::any carried)
      : EventObject(CLICK_LINK), msgItem(std::move(item)), linktype(std::move(type)), data(std::move(carried)) {}

  std::shared_ptr<MsgItem> msgItem;
  QString linktype;  // a MsgLinkType
  std::any data;     // the picture's index (int), or the phone number (QString); empty for a button
};

}  // namespace velmora
