#pragma once

#include <ostream>

#include "localserver/Demo.h"

namespace velmora {

// An account of the local server, and the trade that its merchant chooses on the login form.
struct Merchant {
  const char* account;
  localserver::Id uid;
  const char* trade;
  const char* password = "velmora123";

  constexpr Merchant as(const char* otherTrade) const { return {account, uid, otherTrade, password}; }
  friend std::ostream& operator<<(std::ostream& out, const Merchant& one) { return out << one.account; }
};

namespace demo {
using namespace localserver::demo;  // the customers and the posts
inline constexpr Merchant BROKER{"fangchan", localserver::demo::BROKER, "我是房产经纪人"};
inline constexpr Merchant RECRUITER{"zhaopin", localserver::demo::RECRUITER, "我是招聘方"};
inline constexpr Merchant DEALER{"ershouche", localserver::demo::DEALER, "我卖二手车"};
inline constexpr Merchant SHOP{"shenghuo", localserver::demo::SHOP, "我是生活服务商家"};
inline constexpr Merchant OTHER{"jiaju", localserver::demo::OTHER, "其他"};
inline constexpr Merchant MERCHANTS[] = {BROKER, RECRUITER, DEALER, SHOP, OTHER};
// A recruiter who has neither a company nor a job. After their first login, the app opens "快速招人" (quick
// recruitment): they choose their kind of shop, and publish a job that is common there.
inline constexpr Merchant NEW_RECRUITER{"xindian", localserver::demo::NEW_RECRUITER, RECRUITER.trade};
}  // namespace demo

}  // namespace velmora
