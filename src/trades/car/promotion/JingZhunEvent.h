#pragma once

#include "imsocket/vip/CpcItems.h"
#include "model/VipInfo.h"
#include "services/changes/Edited.h"
#include "utils/Money.h"

namespace velmora {

// Identifies a post's click promotion in the changes that a screen sends. If the promotion was deleted and created anew
// meanwhile, its ids differ, and a change with the old ids does not affect the new one.
struct ClickPromotionIds {
  QString postID;
  int subscribe_id = 0;  // 0 if the post has no promotion, not even a paused one
  QString creative_id = {};
  QString title = {};  // the post's title

  bool operator==(const ClickPromotionIds&) const = default;
};

struct ClickPromotionTerms {
  ClickPromotionIds ids;
  QList<int> cities;
  Money bid = {}, budget = {};  // the bid per click, the budget per day

  bool operator==(const ClickPromotionTerms&) const = default;
};

namespace JingZhunEvent {
inline constexpr char BID_ABOVE_BUDGET[] = "单次点击出价不能大于每日预算";
inline constexpr ReadRequest<QString, CpcEntry> INIT_JING_ZHUN{"initJingZhun"};  // carries the id of the post
// Returns the cities to choose from. Not a ReadRequest, because the app can repeat such a request when the dealer
// returns to the screen: the list of cities would then open without a tap.
inline constexpr Request<Nothing, QList<DispLocal>> LOAD_CITY_LIST{"loadCityList"};
// Reads the prices that the server suggests for the cities in the request.
inline constexpr ReadRequest<ClickPromotionTerms, CpcEntry> CHANGE_CITY{"changeCity"};

// If the server wants an SMS code first, these changes fail with the server code PB_RESP_SMS_CODE.
inline constexpr Change<Edited<ClickPromotionTerms>> UPLOAD_JING_ZHUN{"uploadJingZhun",
                                                                      "设置精准推广"};  // creates or edits a promotion
inline constexpr Change<ClickPromotionIds> STOP_JING_ZHUN{"stopJingZhun", "暂停精准推广"};
inline constexpr Change<ClickPromotionIds> BEGIN_JING_ZHUN{"beginJingZhun", "开启精准推广"};
inline constexpr Change<ClickPromotionIds> DELETE_JING_ZHUN{"deleteJingZhun", "删除精准推广"};
}  // namespace JingZhunEvent

}  // namespace velmora
