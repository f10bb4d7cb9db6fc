#pragma once

#include "chat/leads/list/LeadListScreen.h"
#include "chat/leads/list/LeadRow.h"
#include "chat/leads/selected/YongHuTuiJianListModel.h"

namespace velmora {

// A row with a customer whom the site has selected for the merchant, and with the customer's message.
class YongHuTuiJianListRenderer : public LeadRow {
 public:
  using Record = YHTJListData;
  static QString uidOf(const Record& customer) { return customer.fromUid; }
  static QString idOf(const Record& customer) { return customer.fromUid + QString::number(customer.time); }

 private:
  void showRecord() override;
};

// The list of selected customers, whom the site has chosen for the merchant. A tap on a customer opens the chat with
// them.
class YongHuTuiJianView : public LeadList<YongHuTuiJianListRenderer> {
 public:
  YongHuTuiJianView();
};

}  // namespace velmora
