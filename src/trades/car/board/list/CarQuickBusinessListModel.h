#pragma once

#include "car/board/QuickBusinessModel.h"
#include "contacts/FriendTempInfoManager.h"

namespace velmora {

namespace CarQuickBusinessListEvent {
// Returns the merchant with this uid as a contact, to open a chat. Not a ReadRequest, because the app can repeat such a
// request when the dealer returns to the board: the chat would then open without a tap.
inline constexpr Request<QString, std::shared_ptr<Friend>> GET_POSTER{"get_poster"};
}  // namespace CarQuickBusinessListEvent

// Reads all merchants' posts on the board, and the contacts of those who posted them.
class CarQuickBusinessListModel : public QuickBusinessModel {
 public:
  CarQuickBusinessListModel() {
    serveList("/ershouche/jqjs/list", "服务异常！");
    serve(CarQuickBusinessListEvent::GET_POSTER,
          [this](const QString& uid, auto answer) { friendTempInfo->find(uid, answer); });
  }

  std::shared_ptr<FriendTempInfoManager> friendTempInfo;
};

}  // namespace velmora
