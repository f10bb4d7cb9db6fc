#pragma once

#include "model/PullDropListDataItem.h"
#include "screens/Screen.h"
#include "zp/company/Company.h"

namespace velmora {

struct ZPRecruitClientOptionTradeListItemVO : PullDropListDataItem {
  ZPJobListItemVO trade;
  bool selected = false;
};

// The trades, of which the company may tick three. Nothing can be saved until they have come.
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
