#include <QtCore/QUrl>

#include "localserver/Demo.h"
#include "localserver/line/MerchantOperations.h"
#include "localserver/web/HttpServer.h"
#include "statis/Statis.pb.h"

namespace localserver {
namespace {

// Serves the invite campaign. A merchant reports who has sent the invitation, and both merchants get a reward at once.
// At the start, only the demo's broker has invited friends.
class Invitations {
 public:
  explicit Invitations(World& world) : people_(world.get<People>()) {
    Account& broker = accounts_[demo::BROKER];
    broker.inviter = "刘建军";
    for (quint64 i = 0; i < BROKERS_FRIENDS; ++i)
      broker.invited.push_back(13'500'000'000 + i % 5 * 100'000'000 + (i + 3) * 38'271'643 % 100'000'000);
    world.get<HttpServer>().onUnread("/logreport/up", [this](const HttpRequest& request) { return report(request); });
    tellRewards(world);
  }

 private:
  static constexpr quint32 REWARD = 10;
  static constexpr quint64 BROKERS_FRIENDS = 42;

  struct Account {
    QString mobile, inviter;
    std::vector<quint64> invited;
  };

  HttpResponse report(const HttpRequest& request) {
    const auto value = [&](const char* name) { return QUrl::fromPercentEncoding(request.value(name).toUtf8()); };
    const quint64 uid = value("uid").toULongLong();
    if (!people_.find(uid)) return {400, "no such merchant"};
    Account& own = accounts_[uid];
    if (value("k") == "setting_invitation_data") own.mobile = value("tel");
    if (value("k") == "setting_invited_data") {
      own.mobile = value("mytel");
      credit(own, value("histel"));
    }
    return {200, "ok"};
  }

  // Credits an invitation to its inviter. Nobody can be invited twice, or by themselves.
  void credit(Account& newcomer, const QString& invitersMobile) {
    for (auto& [uid, account] : accounts_) {
      if (!newcomer.inviter.isEmpty() || &account == &newcomer || account.mobile != invitersMobile) continue;
      newcomer.inviter = people_.find(uid)->account;
      account.invited.push_back(newcomer.mobile.toULongLong());
    }
  }

  void tellRewards(World& world) {
    using namespace velmora::proto::statis;
    MerchantOperations service(world, "statis");
    service.on<CStatisInvitedListReq, CStatisInvitedListResp>(
        "invited_list", [this](Person& merchant, const auto& request, auto& reply) {
          const std::vector<quint64>& all = accounts_[merchant.uid].invited;
          for (quint64 at = request.start_id(); at < all.size() && at - request.start_id() < request.count(); ++at) {
            auto& invited = *reply.add_info();
            invited.set_mobile(all[at]);
            invited.set_money(REWARD);
          }
          return velmora::proto::PB_RESP_SUCCESS;
        });
    service.on<CStatisInviteDataReq, CStatisInviteDataResp>("invite_data",
                                                            [this](Person& merchant, const auto&, auto& reply) {
                                                              const QString& inviter = accounts_[merchant.uid].inviter;
                                                              reply.set_name(inviter.toStdString());
                                                              reply.set_money(inviter.isEmpty() ? 0 : REWARD);
                                                              return velmora::proto::PB_RESP_SUCCESS;
                                                            });
    service.on<CStatisRechangeSumReq, CStatisRechangeSumResp>(
        "rechange_sum", [this](Person& merchant, const auto&, auto& reply) {
          const Account& account = accounts_[merchant.uid];
          reply.set_sum(REWARD * quint32(account.invited.size() + !account.inviter.isEmpty()));
          return velmora::proto::PB_RESP_SUCCESS;
        });
  }

  People& people_;
  std::map<quint64, Account> accounts_;  // by uid
};

const World::Member<Invitations> invitations;

}  // namespace
}  // namespace localserver
