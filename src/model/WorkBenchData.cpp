#include "model/WorkBenchData.h"

#include <pugixml.hpp>

#include "model/BaseIdentityChoose.h"
#include "model/Friend.h"

namespace velmora {

WorkBenchData& WorkBenchData::getInstance() {
  static WorkBenchData instance;
  return instance;
}

void WorkBenchData::showChatPartner(const std::shared_ptr<Friend>& partner) {
  chatName.setBinding([partner] { return partner->showName.value(); });
}

void WorkBenchData::operateTuiJiangInfo(const ClientRecommendData& recommendation) {
  pugi::xml_document document;
  const QByteArray text = recommendation.recommendData.toUtf8();
  if (!document.load_buffer(text.data(), size_t(text.size()), pugi::parse_default, pugi::encoding_utf8)) return;
  const auto read = [&](const char* name) {
    return QString::fromUtf8(document.document_element().child(name).text().get());
  };
  businessArea = read("regionName") + " - " + read("localName");
  price = read("price");
  tuijianStr = businessArea + " " + price;
}

void WorkBenchData::initData() {
  for (auto* text : {&fangKeName, &chatName, &businessArea, &price, &tuijianStr}) *text = QString();
  isHaveNewFangKe = false;
  isHaveNewTuiJianMessage = false;
  for (auto* left : {&remaindRefreshCount_ZF, &remaindRefreshCount_ESF, &remaindRefreshCount_SP,
                     &remaindRefreshCount_XZL, &remaindRefreshCount_CF, &remaindPushCount_ZF, &remaindPushCount_ESF,
                     &remaindPushCount_SP, &remaindPushCount_XZL, &remaindPushCount_CF})
    *left = std::nullopt;
  vipType = VipUserInfo::QRN_FATHER_TYPE_NULL;
  isZPUser = ZPUserType::NotZPUser;
}

int WorkBenchData::isThisVip(int industryId) const {
  switch (industryId) {
    case BaseIdentityChooseType::HOUSE:
      return vipType == QrnFatherType::QRN_FATHER_TYPE_FANGCHAN;
    case BaseIdentityChooseType::CAR:
      return vipType == QrnFatherType::QRN_FATHER_TYPE_QICHE;
    case BaseIdentityChooseType::ZP:
      return isZPUser == ZPUserType::ZPUserVIP;
    default:
      return 0;
  }
}

}  // namespace velmora
