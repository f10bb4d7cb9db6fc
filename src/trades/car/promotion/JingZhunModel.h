#pragma once

#include "car/CarPosts.h"
#include "car/promotion/JingZhunEvent.h"
#include "model/AbstractHandleModel.h"
#include "services/calls/LineCalls.h"

namespace velmora {

// Reads and changes the click promotions of the dealer's posts. All open screens are told of each change.
class JingZhunModel : public AbstractHandleModel {
 public:
  JingZhunModel();

 private:
  void getCpcEntry(const QString& postID, const Reply<CpcEntry>& reply, quint32 timeOut = ServerReqBase().timeOut);
  void loadCityList(const Reply<QList<DispLocal>>& reply);
  void changeCity(const ClickPromotionTerms& terms, const Reply<CpcEntry>& reply);
  void defineChanges();
  template <class Receipt, class Message, class Operation>
  ChangeDefinition<ClickPromotionIds, Nothing>& defineSwitch(const Change<ClickPromotionIds>& change,
                                                             Operation operation, ClickPromotionStatus status);
  void upload(const Edited<ClickPromotionTerms>& wanted, const std::optional<CpcEntry>& now,
              const Reply<Nothing>& reply);
  template <class Receipt, class Operation, class Message>
  void sendGuarded(Operation operation, Message message, const Reply<Nothing>& reply);

  QList<DispLocal> cityList_;  // kept after the first read
  LineCalls line_;
};

}  // namespace velmora
