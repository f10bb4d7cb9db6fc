#pragma once

#include <QtCore/QProperty>
#include <optional>

#include "model/ClientRecommendData.h"
#include "model/VipUserInfo.h"
#include "model/ZPUserInfo.h"

namespace velmora {

class Friend;

// What the desks of all trades show.
struct WorkBenchData {
  static WorkBenchData& getInstance();

  QProperty<QString> fangKeName;  // the latest visitor
  QProperty<bool> isHaveNewFangKe;
  QProperty<QString> chatName;  // the latest chat partner

  // The latest recommended customer: region and area, price, and both in one line.
  QProperty<bool> isHaveNewTuiJianMessage;
  QProperty<QString> businessArea;
  QProperty<QString> price;
  QProperty<QString> tuijianStr;

  // Refreshes and pushes that are left for rent, second-hand homes, shops, offices, and plants and land. Nothing until
  // the server has told.
  using Quota = QProperty<std::optional<int>>;
  Quota remaindRefreshCount_ZF, remaindRefreshCount_ESF, remaindRefreshCount_SP, remaindRefreshCount_XZL,
      remaindRefreshCount_CF;
  Quota remaindPushCount_ZF, remaindPushCount_ESF, remaindPushCount_SP, remaindPushCount_XZL, remaindPushCount_CF;

  QProperty<int> vipType{VipUserInfo::QRN_FATHER_TYPE_NULL};  // as in VipUserInfo
  QProperty<int> isZPUser{ZPUserType::NotZPUser};

  // The name follows the contact: that of somebody new comes after his first words.
  void showChatPartner(const std::shared_ptr<Friend>& partner);
  // Shows the customer of a recommendation. One that is no XML changes nothing.
  void operateTuiJiangInfo(const ClientRecommendData& recommendation);
  // Takes the stored row, with its columns as fields; null for none.
  template <class Row>
  static std::shared_ptr<ClientRecommendData> objectToClientRecommendData(const Row* row) {
    if (!row) return nullptr;
    return std::make_shared<ClientRecommendData>(
        ClientRecommendData{qint64(row->time), qint64(row->deadtime), row->recommendata, int(row->ispush)});
  }

  // Forgets what belongs to the user.
  void initData();
  // 1 when the user is a member in the trade, a BaseIdentityChooseType, else 0.
  int isThisVip(int industryId) const;
};

}  // namespace velmora
