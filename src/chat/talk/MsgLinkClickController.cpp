/*
 * Chooses an action by the event's linktype: a number opens a sheet with two choices, a picture
 * index starts a download. Other types, and data that does not hold the expected type, are
 * ignored.
 */
#include "chat/talk/MsgLinkClickController.h"

#include "model/Chat.h"
#include "ui/widgets/OptionalButtonsComponent.h"
#include "utils/SmsManager.h"

namespace velmora {

void MsgLinkClickController::onClick(const std::shared_ptr<MsgLinkClickEvent>& event) {
  if (!event) return;
  if (event->linktype == MsgLinkType::NUM) {
    const auto* const number = std::any_cast<QString>(&event->data);
    if (!number) return;
    enum { CALL, MESSAGE };
    const auto sheet = std::make_shared<OptionalButtonsComponent>();
    // The callback holds its own copy of the number, so it does not depend on the event when the
    // merchant chooses.
    sheet->offer({{CALL, "拨打电话"}, {MESSAGE, "发送消息"}}, [number = *number](int choice) {
      choice == CALL ? SmsManager::call(number) : SmsManager::sendMessage(number);
    });
    sheet->show();
  } else if (event->linktype == MsgLinkType::PIC && event->msgItem) {
    const auto* const index = std::any_cast<int>(&event->data);
    const auto& pictures = event->msgItem->picUrl;
    // With 3 pictures, the indexes 0 to 2 pass, while -1 or 3 does nothing.
    if (index && *index >= 0 && *index < int(pictures.size())) imgDownload->startDownloadImg(pictures[size_t(*index)]);
  }
}

}  // namespace velmora
