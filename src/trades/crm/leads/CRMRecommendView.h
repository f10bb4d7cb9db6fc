#pragma once

#include "crm/leads/CRMLeadRow.h"
#include "crm/parts/CRMList.h"
#include "crm/parts/CRMParts.h"
#include "model/ClientRecommendData.h"
#include "services/calls/LineCalls.h"

namespace velmora {

// Where a recommended customer is looking, for what and at what price.
class CRMRecommendListRenderer : public CRMLeadRow<ClientRecommendListData> {
 public:
  CRMRecommendListRenderer();

 private:
  void show(const ClientRecommendListData& customer) override;

  std::shared_ptr<Label> area_, price_, time_, interest_;
  std::shared_ptr<CRMBadge> pushed_;
};

// A page of recommended customers, which its host fills, with the business area that they are recommended for and the
// time until the next. It tells of taps by MyClientEvent::CLICK_RECOMMEND_LIST and RECOMMEND_SET_BTN_CLICK.
// No screen uses it yet.
class CRMRecommendView : public VGroup {
 public:
  CRMRecommendView();

  int max = 0, residue = 0;  // today's recommendations are used up when the second has reached the first
  bool isVip = false, brokerstate = false;

  void setRecommendData(const std::vector<std::shared_ptr<ClientRecommendListData>>& customers);
  // Counts down to these ticks of the clock.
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
