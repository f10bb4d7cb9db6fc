#pragma once

#include <QtCore/QString>
#include <functional>

namespace velmora {

// What came of an answer to a house-requirement order, in words for the user.
struct QiangdanStatus {
  static constexpr char ACCEPTED[] = "应答成功！请耐心等待对方回复。";
  static constexpr char ONE_ARRIVED[] = "客户已收到您的一条应答，请耐心等待对方回复。";  // nobody here knows which
  static constexpr char FULL[] = "应答人数已满，下次早点出手！";
  static constexpr char WAITING[] = "用户回应您后，才能发起沟通！";
  static constexpr char EXPIRED[] = "已过期，下次早点出手！";

  bool isTaken = false;
  QString content;
};

// The house-requirement order that the messages to a customer are answers to.
struct DJJData {
  enum Status {
    STATUS_NO_AUSWER,
    STATUS_WAITING_FOR_USER_REPLY,  // it is the customer's turn
    STATUS_NOT_SURE,                // full, or expired
  };

  // Of the message that brings it. A chat message that only says so of itself has a number for an id.
  static QString messageId(const QString& oid) { return "order-" + oid; }

  QString djjOid;
  int distance = 0;  // m
  Status status = STATUS_NO_AUSWER;
  bool refreshOrderInfoFlag = false;  // its countdown has ended once
  std::function<void(const QiangdanStatus&)> onQiangDanResult = {};
};

}  // namespace velmora
