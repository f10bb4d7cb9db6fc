#pragma once

#include <QtCore/QtGlobal>
#include <ostream>

namespace velmora {

// Somebody who can log in at the local server, and the trade that he chooses on the form.
struct Merchant {
  const char* account;
  quint64 uid;
  const char* trade;
  const char* password = "velmora123";

  constexpr Merchant as(const char* otherTrade) const { return {account, uid, otherTrade, password}; }
  friend std::ostream& operator<<(std::ostream& out, const Merchant& one) { return out << one.account; }
};

namespace demo {
inline constexpr Merchant BROKER{"fangchan", 26800000001, "我是房产经纪人"};
inline constexpr Merchant RECRUITER{"zhaopin", 26800000002, "我是招聘方"};
inline constexpr Merchant DEALER{"ershouche", 26800000003, "我卖二手车"};
inline constexpr Merchant SHOP{"shenghuo", 26800000004, "我是生活服务商家"};
inline constexpr Merchant OTHER{"jiaju", 26800000005, "其他"};
inline constexpr Merchant MERCHANTS[] = {BROKER, RECRUITER, DEALER, SHOP, OTHER};
// He has neither a company nor a job, so the kinds of shop open over his first main screen.
inline constexpr Merchant NEW_RECRUITER{"xindian", 26800000006, RECRUITER.trade};
}  // namespace demo

}  // namespace velmora
