#pragma once

#include <QtCore/QString>
#include <functional>
#include <optional>

namespace velmora {

// What came of an answer to a house-requirement order, in words for the user.
struct QiangdanStatus {
  int code = 0;
  QString content;
};

// The house-requirement order that the open chat window answers.
struct DJJData {
  static constexpr char STATUS_NORMAL[] = "normal";
  static constexpr char STATUS_NO_AUSWER[] = "no_auswer";                         // nobody has answered yet
  static constexpr char STATUS_WAITING_FOR_USER_REPLY[] = "waitingforuserreply";  // it is the customer's turn
  static constexpr char STATUS_NOT_SURE[] = "user_not_sure";                      // full, or expired

  QString djjOid;
  QString messageId;
  int distance = 0;
  bool refreshOrderInfoFlag = false;  // its countdown has ended and the window asks for its state
  QString status = STATUS_NORMAL;
  std::function<void(const std::optional<QiangdanStatus>&)> onQiangDanResult;
};

}  // namespace velmora
