#pragma once

#include "model/PullDropListDataItem.h"
#include "screens/Screen.h"
#include "zp/company/Company.h"

namespace velmora {

struct ZPRecruitClientOptionTradeListItemVO : PullDropListDataItem {
  ZPJobListItemVO trade;
  bool selected = false;
};

// The picker for the company's trades, at most three. The save button appears once the trades are loaded.
class ZPRecruitClientOptionTradeView : public Screen {
 public:
  ZPRecruitClientOptionTradeView(const QStringList& selectedTrades, OnCompanyTrades chosen);

 private:
  using Trade = ZPRecruitClientOptionTradeListItemVO;

  void show(const JobOptions& trades, const QStringList& selectedTrades);
  void keepLimit(Trade& changed) const;
  JobOptions ticked() const;
  void save();

  const std::shared_ptr<ListOf<Trade>> tradeListDatas = std::make_shared<ListOf<Trade>>();
  const OnCompanyTrades chosen_;
};

}  // namespace velmora
