#pragma once

#include <QtCore/QProperty>
#include <optional>

#include "model/ClientRecommendData.h"
#include "model/VipUserInfo.h"
#include "model/ZPUserInfo.h"

namespace velmora {

class Friend;

// Data that the desks of all trades show.
struct WorkBenchData {
  static WorkBenchData& getInstance();

  QProperty<QString> fangKeName;  // name of the latest visitor
  QProperty<bool> isHaveNewFangKe;
  QProperty<QString> chatName;  // name of the latest chat partner

  // The latest recommended customer. `businessArea` holds the region and the area, `tuijianStr` the region, the area
  // and the price.
  QProperty<bool> isHaveNewTuiJianMessage;
  QProperty<QString> businessArea;
  QProperty<QString> price;
  QProperty<QString> tuijianStr;

  // How many refreshes and pushes of posts the merchant has left in each category; nullopt until the server has
  // answered. Pushing shows a post in the site's lists. ZF is rent, ESF second-hand homes, SP shops, XZL offices, CF
  // factories, storehouses and land.
  using Quota = QProperty<std::optional<int>>;
  Quota remaindRefreshCount_ZF, remaindRefreshCount_ESF, remaindRefreshCount_SP, remaindRefreshCount_XZL,
      remaindRefreshCount_CF;
  Quota remaindPushCount_ZF, remaindPushCount_ESF, remaindPushCount_SP, remaindPushCount_XZL, remaindPushCount_CF;

  QProperty<int> vipType{VipUserInfo::QRN_FATHER_TYPE_NULL};  // a copy of VipUserInfo::vipType
  QProperty<int> isZPUser{ZPUserType::NotZPUser};

  // Shows the partner's name and follows its changes: the name of a new contact arrives only after the first message.
  void showChatPartner(const std::shared_ptr<Friend>& partner);
  // Shows the recommended customer. Changes nothing if the recommendation is not valid XML.
  void operateTuiJiangInfo(const ClientRecommendData& recommendation);
  template <class Row>
  static std::shared_ptr<ClientRecommendData> objectToClientRecommendData(const Row* row) {
    if (!row) return nullptr;
    return std::make_shared<ClientRecommendData>(
        ClientRecommendData{qint64(row->time), qint64(row->deadtime), row->recommendata, int(row->ispush)});
  }

  // Clears the data that belong to the logged-in merchant.
  void initData();
  // Returns 1 if the merchant has a paid membership for this trade (a BaseIdentityChooseType), else 0. Always 0 for
  // life services, and for cars if `vipType` names another membership.
  int isThisVip(int industryId) const;
};

}  // namespace velmora
