#pragma once

#include "imsocket/vip/CpcItems.h"
#include "model/VipInfo.h"
#include "services/changes/Edited.h"
#include "utils/Money.h"

namespace velmora {

// A post's promotion, as a screen has read it. Every change names it, so that none can reach another post's.
struct ClickPromotionIds {
  QString postID;
  int subscribe_id = 0;  // 0 while the post is not promoted
  QString creative_id = {};
  QString title = {};  // the post's

  bool operator==(const ClickPromotionIds&) const = default;
};

// On what terms it is to run.
struct ClickPromotionTerms {
  ClickPromotionIds ids;
  QList<int> cities;
  Money bid = {}, budget = {};  // for a click, for a day

  bool operator==(const ClickPromotionTerms&) const = default;
};

namespace JingZhunEvent {
inline constexpr char BID_ABOVE_BUDGET[] = "单次点击出价不能大于每日预算";
inline constexpr ReadRequest<QString, CpcEntry> INIT_JING_ZHUN{"initJingZhun"};  // of the post with this id
// No read, or a screen that is back in front would open the list by itself.
inline constexpr Request<Nothing, QList<DispLocal>> LOAD_CITY_LIST{"loadCityList"};
// The prices that are suggested for these cities.
inline constexpr ReadRequest<ClickPromotionTerms, CpcEntry> CHANGE_CITY{"changeCity"};

// These fail with the server's code PB_RESP_SMS_CODE when it wants one first.
inline constexpr Change<Edited<ClickPromotionTerms>> UPLOAD_JING_ZHUN{"uploadJingZhun",
                                                                      "设置精准推广"};  // creates it, or changes it
inline constexpr Change<ClickPromotionIds> STOP_JING_ZHUN{"stopJingZhun", "暂停精准推广"};
inline constexpr Change<ClickPromotionIds> BEGIN_JING_ZHUN{"beginJingZhun", "开启精准推广"};
inline constexpr Change<ClickPromotionIds> DELETE_JING_ZHUN{"deleteJingZhun", "删除精准推广"};
}  // namespace JingZhunEvent

}  // namespace velmora
