#pragma once

#include "chat/leads/list/LeadListScreen.h"
#include "chat/leads/list/LeadRow.h"
#include "chat/leads/recommended/ZNTJListData.h"

namespace velmora {

struct RecommendState;

// A recommended customer, what he is looking for, and how long he can still be answered.
class RecommendListRenderer : public LeadRow {
 public:
  using Record = ZNTJListData;

  RecommendListRenderer() : LeadRow(styles::GrayLabel_26) {}
  static QString uidOf(const Record& customer) { return customer.uid; }
  static QString idOf(const Record& customer) { return customer.uid + QString::number(customer.time); }

 private:
  void showRecord() override;
};

// The recommended customers, under the area that they are recommended for. A tap opens the screen on which one is
// answered, and from then on the chat with him.
class ZhiNengTuiJianView : public LeadList<RecommendListRenderer> {
 public:
  ZhiNengTuiJianView();

 private:
  void show(const Records& records) override;
  void open(const Pointer& customer) override;
  void addAreaBar();
  void askForArea();
  void showState(const RecommendState& state);

  std::shared_ptr<Label> businessAreaInfo_, promptStr_;
};

}  // namespace velmora
