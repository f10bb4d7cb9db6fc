#pragma once

#include "car/CarPosts.h"
#include "car/promotion/JingZhunEvent.h"
#include "model/AbstractHandleModel.h"
#include "services/calls/LineCalls.h"

namespace velmora {

// Reads and changes the click promotions of the dealer's posts. What has changed is broadcast, so that it shows also
// when the screen that asked has been covered or left.
class JingZhunModel : public AbstractHandleModel {
 public:
  JingZhunModel();

 private:
  void getCpcEntry(const QString& postID, const Reply<CpcEntry>& reply);
  void loadCityList(const Reply<QList<DispLocal>>& reply);
  void changeCity(const JingZhunTerms& terms, const Reply<CpcEntry>& reply);
  void create(const JingZhunTerms& terms, const Reply<Nothing>& reply);
  void update(const JingZhunTerms& terms, const Reply<Nothing>& reply);
  // The reply, before which a success is told to the lists and the detail.
  Reply<Nothing> announcing(const QString& postID, JingZhunStatus status, const Reply<Nothing>& reply);
  template <class Receipt, class Operation, class Change>
  void sendGuarded(Operation operation, Change change, const Reply<Nothing>& reply);

  QList<DispLocal> cityList_;  // read once
  LineCalls line_;
};

}  // namespace velmora
