#pragma once

#include "businesspay/smart/Intelligent.h"
#include "model/UserInfo.h"
#include "services/calls/WebCalls.h"

namespace velmora {

// Smart promotion on the business web server: it is read, made or changed, and switched on and off.
class IntelligenModel : public AbstractLogicModel {
 public:
  IntelligenModel();

  std::shared_ptr<UserInfo> userInfo;

 private:
  void defineChanges();
  void readEntry(const Promoted& post, const Reply<IntelligentEntry>& reply);
  void commit(const IntelligentOrder& order, const Reply<QString>& reply);
  void send(const IntelligentOrder& order, const Reply<QString>& reply);
  void switchOver(const PromotionSwitch& wanted, const Reply<QString>& reply);

  WebCalls web_;
};

}  // namespace velmora
