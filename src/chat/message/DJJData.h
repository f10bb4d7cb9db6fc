#pragma once

#include <QtCore/QString>
#include <functional>

namespace velmora {

// The result of the merchant's answer to a house-requirement order (a customer's request for a house), with a text for
// the merchant.
struct QiangdanStatus {
  static constexpr char ACCEPTED[] = "应答成功！请耐心等待对方回复。";
  // Shown if the merchant has sent several answers, and it is unknown which one has arrived.
  static constexpr char ONE_ARRIVED[] = "客户已收到您的一条应答，请耐心等待对方回复。";
  static constexpr char FULL[] = "应答人数已满，下次早点出手！";
  static constexpr char WAITING[] = "用户回应您后，才能发起沟通！";
  static constexpr char EXPIRED[] = "已过期，下次早点出手！";

  bool isTaken = false;
  QString content;
};

// A house-requirement order (a customer's request for a house), which the merchant's messages to the customer answer.
struct DJJData {
  enum Status {
    STATUS_NO_AUSWER,
    STATUS_WAITING_FOR_USER_REPLY,  // answered; now the customer has to reply
    STATUS_NOT_SURE,                // closed, despite the name: answered by enough merchants, or expired
  };

  // Returns the id of the message that contains the order. Chat messages have numbers as ids, so nobody can forge an
  // order in a chat message.
  static QString messageId(const QString& oid) { return "order-" + oid; }

  QString djjOid;
  int distance = 0;  // how many metres the order is away from the merchant; 0 if unknown
  Status status = STATUS_NO_AUSWER;
  // Whether the countdown has ended at least once. If the order is still open after that, its time was extended.
  bool refreshOrderInfoFlag = false;
  std::function<void(const QiangdanStatus&)> onQiangDanResult = {};
};

}  // namespace velmora
