#pragma once

#include <algorithm>
#include <array>
#include <optional>

#include "forms/publication/PublicationTypeData.h"

namespace velmora {

// A parameter of the house forms. Its id depends on the category; some categories lack it.
struct ParameterKey {
  static constexpr std::array<int, 6> CATEGORIES{
      PostCategory::ENTIRE_RENT,     PostCategory::JOINT_RENT, PostCategory::SECOND_HAND_HOUSE,
      PostCategory::OFFICE_BUILDING, PostCategory::SHOP,       PostCategory::STORE_HOUSE};

  std::array<int, CATEGORIES.size()> ids;  // the parameter's id in each of CATEGORIES; 0 if the category lacks it

  constexpr std::optional<int> idIn(int cateID) const {
    for (size_t column = 0; column < ids.size(); ++column)
      if (CATEGORIES[column] == cateID && ids[column]) return ids[column];
    return std::nullopt;
  }
  // Whether any category knows the parameter by this id.
  constexpr bool hasId(int parameterID) const { return parameterID && std::ranges::count(ids, parameterID); }
};

inline constexpr ParameterKey IPARM_type{0, 0, 1077, 1582, 1111, 1128};
inline constexpr ParameterKey IPARM_xiaoqu{1588, 1619, 1572, 0, 0, 0};          // name of the residential community
inline constexpr ParameterKey IPARM_dizhi{5100, 5101, 5102, 9067, 9067, 9067};  // district and business area
inline constexpr ParameterKey IPARM_huxingshi{1590, 1612, 1574, 0, 0, 0};       // number of rooms
inline constexpr ParameterKey IPARM_huxingting{1591, 1603, 1575, 0, 0, 0};      // number of halls (living rooms)
inline constexpr ParameterKey IPARM_huxingwei{1592, 1604, 1576, 0, 0, 0};       // number of bathrooms
inline constexpr ParameterKey IPARM_Floor{1020, 1062, 1085, 0, 0, 0};
inline constexpr ParameterKey IPARM_zonglouceng{1596, 1608, 1577, 0, 0, 0};  // floors of the house
inline constexpr ParameterKey IPARM_area{1025, 1049, 1081, 0, 1049, 0};      // size of a home
inline constexpr ParameterKey IPARM_MinPrice{1016, 1610, 1078, 0, 0, 0};
inline constexpr ParameterKey IPARM_Toward{1021, 0, 1086, 0, 0, 0};
inline constexpr ParameterKey IPARM_fittype{0, 0, 1080, 0, 0, 0};                      // how the home is fitted out
inline constexpr ParameterKey IPARM_ObjectType{1019, 0, 1083, 0, 0, 0};                // kind of house
inline constexpr ParameterKey IPARM_yijuhua{6807, 6812, 7537, 0, 0, 0};                // the advert in one sentence
inline constexpr ParameterKey IPARM_goblianxiren{5333, 5333, 5333, 5333, 5333, 5333};  // name of the contact
inline constexpr ParameterKey IPARM_baohushouji{5799, 5799, 5799, 5799, 5799, 5799};   // the contact's mobile number
inline constexpr ParameterKey IPARM_jushishuru{5410, 5410, 5410, 0, 0, 0};             // also the number of rooms
inline constexpr ParameterKey IPARM_woshi{0, 1601, 0, 0, 0, 0};                        // the bedroom that is let
inline constexpr ParameterKey IPARM_fukuanfangshi{1594, 1606, 0, 0, 0, 0};             // terms of payment
inline constexpr ParameterKey IPARM_HireType{0, 1056, 0, 0, 0, 0};
inline constexpr ParameterKey IPARM_titleeditflag{8943, 8944, 0, 0, 0, 0};
inline constexpr ParameterKey IPARM_xianzhi{0, 1600, 0, 0, 0, 0};   // which tenants are accepted
inline constexpr ParameterKey IPARM_hangye{0, 0, 0, 0, 6657, 0};    // the trade that a shop is in (行业 on the site)
inline constexpr ParameterKey IPARM_zhonglei{0, 0, 0, 0, 6658, 0};  // kind of shop (种类 on the site)
inline constexpr ParameterKey IPARM_fenlei{0, 0, 0, 0, 6605, 0};    // a shop's category (分类 on the site)
inline constexpr ParameterKey IPARM_noteType{0, 0, 0, 1092, 1109, 1124};
inline constexpr ParameterKey IPARM_diduan{0, 0, 0, 1566, 1547, 1614};        // location, in the merchant's words
inline constexpr ParameterKey IPARM_mianji{0, 0, 0, 1089, 1113, 1125};        // size of premises
inline constexpr ParameterKey IPARM_zhuanrangfei{0, 0, 0, 1557, 1557, 1786};  // transfer fee
inline constexpr ParameterKey IPARM_zujin{0, 0, 0, 1091, 1112, 1129};         // rent, or the price in a sale
inline constexpr ParameterKey IPARM_danwei{0, 0, 0, 1785, 5350, 1620};        // unit of the rent
inline constexpr ParameterKey IPARM_loupan{0, 0, 0, 5345, 0, 0};              // name of the office building

}  // namespace velmora
