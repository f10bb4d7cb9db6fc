#pragma once

#include "chat/leads/list/LeadListScreen.h"
#include "chat/leads/list/LeadRow.h"
#include "chat/leads/recommended/ZNTJListData.h"

namespace velmora {

struct RecommendState;

// A row with a recommended customer: what they are looking for, and how long the broker can still answer.
class RecommendListRenderer : public LeadRow {
 public:
  using Record = ZNTJListData;

  RecommendListRenderer() : LeadRow(styles::GrayLabel_26) {}
  static QString uidOf(const Record& customer) { return customer.uid; }
  static QString idOf(const Record& customer) { return customer.uid + QString::number(customer.time); }

 private:
  void showRecord() override;
};

// The list of recommended customers. A tap on a customer opens the screen for offering a listing or, if the broker has
// done that before, the chat.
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
