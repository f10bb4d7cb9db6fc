#pragma once

#include "crm/leads/CRMLeadRow.h"
#include "crm/parts/CRMList.h"
#include "crm/parts/CRMParts.h"
#include "model/ClientRecommendData.h"
#include "services/calls/LineCalls.h"

namespace velmora {

// A row about a customer whom the site recommends: the area, the price and the category in which the customer is
// interested.
class CRMRecommendListRenderer : public CRMLeadRow<ClientRecommendListData> {
 public:
  CRMRecommendListRenderer();

 private:
  void show(const ClientRecommendListData& customer) override;

  std::shared_ptr<Label> area_, price_, time_, interest_;
  std::shared_ptr<CRMBadge> pushed_;
};

// A list of recommended customers. Above it are the business area in which the merchant wants customers, and the time
// until the next recommendation. Taps send MyClientEvent::CLICK_RECOMMEND_LIST and RECOMMEND_SET_BTN_CLICK. No screen
// uses it yet.
class CRMRecommendView : public VGroup {
 public:
  CRMRecommendView();

  // `max`: the most recommendations that the merchant can get in a day. `residue`: how many they have got today,
  // although the name suggests how many are left.
  int max = 0, residue = 0;
  bool isVip = false, brokerstate = false;

  void setRecommendData(const std::vector<std::shared_ptr<ClientRecommendListData>>& customers);
  // Counts down to `targetTime`, a value of Clock::ticks().
  void setTargetTime(qint64 targetTime);

 private:
  std::shared_ptr<CRMLine> addBar(QRgb ground);
  void askForArea();
  void countDown(qint64 remainingMs);

  std::shared_ptr<Label> businessAreaInfo_, promptLabel_;
  std::shared_ptr<CRMLine> prompt_;
  std::shared_ptr<CRMList<CRMRecommendListRenderer>> infoList_;
  Timer countdown_;
  LineCalls line_;
};

}  // namespace velmora
