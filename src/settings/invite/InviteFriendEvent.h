#pragma once

#include "mvc/Request.h"
#include "runtime/ItemList.h"

namespace velmora {

// The phone numbers that an invited merchant enters: `my` is the merchant's own, `his` is that of the friend who has
// sent the invitation.
struct InvitationNumbers {
  QString his, my;
  bool operator==(const InvitationNumbers&) const = default;
};

struct RewardLine : Item {
  QString left, right;
  bool isHeading = false;
};
using RewardLines = std::vector<std::shared_ptr<RewardLine>>;

// The events of the campaign in which merchants invite friends to the app. Both the merchant and the invited friend get
// a reward.
namespace InviteFriendEvent {
// Opens the list of ways to send an invitation. If the merchant's own phone number is unknown, first opens the form
// that asks for it.
inline constexpr Event<> SHOW_INVITE_PHONE_VIEW{"show_invite_phone_view"};
inline constexpr Event<> SHOW_SHAREWAY_VIEW{"show_shareway_view"};
inline constexpr Event<> SHOW_DANGMIAN_VIEW{"show_dangmian_view"};
inline constexpr Event<> SHOW_INVITE_RULE_VIEW{"show_invite_rule_view"};
inline constexpr Event<> SHOW_IS_INVITED_PHONE_VIEW{"show_is_invited_phone_view"};
inline constexpr Event<> SHOW_IS_INVITED_SUCCESS_VIEW{"show_is_invited_success_view"};
inline constexpr Event<> SHOW_MONEY_LIST_VIEW{"show__money_list_view"};

inline constexpr Request<> SHARE_BY_WEIXIN{"share_by_weixin"};
inline constexpr Request<> SHARE_BY_PENGYOUQUAN{"share_by_pengyouquan"};
inline constexpr Request<> SHARE_BY_WEIBO{"share_by_weibo"};
inline constexpr Request<> SHARE_BY_DUANXIN{"share_by_duanxin"};
inline constexpr Request<> SHARE_BY_DANGMIAN{"share_by_dangmian"};
inline constexpr Request<> SHARE_BY_FUZHI{"share_by_fuzhi"};

inline constexpr Request<QString> SUBMIT_MY_NUMBER{"submit_my_numer"};
inline constexpr Change<InvitationNumbers> SUBMIT_ALL_NUMBER{"submit_all_numer", "提交"};

inline constexpr ReadRequest<Nothing, quint32> GET_MY_MONEY_DATA{"get_my_money_data"};  // in yuan
inline constexpr ReadRequest<Nothing, RewardLines> GET_INVITED_DATA{"get_invited_data"};
inline constexpr ReadRequest<Nothing, RewardLines> GET_MONEY_LIST_DATA{"get_money_list_data"};
}  // namespace InviteFriendEvent

}  // namespace velmora
