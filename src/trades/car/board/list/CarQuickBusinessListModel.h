#pragma once

#include "car/board/QuickBusinessModel.h"
#include "contacts/FriendTempInfoManager.h"

namespace velmora {

namespace CarQuickBusinessListEvent {
// The poster with this uid, as a contact. No read, or a board that is back in front would open the chat by itself.
inline constexpr Request<QString, std::shared_ptr<Friend>> GET_POSTER{"get_poster"};
}  // namespace CarQuickBusinessListEvent

// Everybody's posts on the board, and who has posted them.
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
