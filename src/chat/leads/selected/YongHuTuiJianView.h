#pragma once

#include "chat/leads/list/LeadListScreen.h"
#include "chat/leads/list/LeadRow.h"
#include "chat/leads/selected/YongHuTuiJianListModel.h"

namespace velmora {

// A selected customer, and what he is looking for.
class YongHuTuiJianListRenderer : public LeadRow {
 public:
  using Record = YHTJListData;
  static QString uidOf(const Record& customer) { return customer.fromUid; }
  static QString idOf(const Record& customer) { return customer.fromUid + QString::number(customer.time); }

 private:
  void showRecord() override;
};

// The selected customers. A tap opens a chat, which the first time begins with his words.
class YongHuTuiJianView : public LeadList<YongHuTuiJianListRenderer> {
 public:
  YongHuTuiJianView();
};

}  // namespace velmora
