/*
 * Answers questions about what a merchant earned by inviting friends, from one fixed table, so
 * that the list, the welcome money and the sum agree with each other for whoever asks.
 */
#include "localserver/line/MerchantOperations.h"
#include "statis/Statis.pb.h"

namespace localserver {
namespace {

// What inviting friends has earned, in yuan, of the "statis" service. It is the same story for every merchant.
struct Invitations {
  static constexpr quint32 WELCOME = 10;
  static constexpr std::pair<quint64, quint32> INVITED[] = {{13900002001, 20}, {13900002002, 20}, {13900002003, 5}};

  explicit Invitations(World& world) {
    using namespace velmora::proto::statis;
    MerchantOperations service(world, "statis");
    service.on<CStatisInvitedListReq, CStatisInvitedListResp>(
        "invited_list", [](Person&, const auto& request, auto& reply) {
          // Here start_id is an index into INVITED, not a mobile number: start_id 1 with count 5
          // returns the second and third entries, and 3 or more returns none. Comparing the
          // difference with count avoids adding two numbers from the client, which could overflow.
          for (quint64 at = request.start_id(); at < std::size(INVITED) && at - request.start_id() < request.count();
               ++at) {
            auto& invited = *reply.add_info();
            invited.set_mobile(INVITED[at].first);
            invited.set_money(INVITED[at].second);
          }
          return velmora::proto::PB_RESP_SUCCESS;
        });
    service.on<CStatisInviteDataReq, CStatisInviteDataResp>("invite_data", [](Person&, const auto&, auto& reply) {
      reply.set_name("刘建军");
      reply.set_money(WELCOME);
      return velmora::proto::PB_RESP_SUCCESS;
    });
    service.on<CStatisRechangeSumReq, CStatisRechangeSumResp>("rechange_sum", [](Person&, const auto&, auto& reply) {
      reply.set_sum(WELCOME);
      // The welcome money counts too: 10 + 20 + 20 + 5 gives 55.
      for (const auto& [mobile, money] : INVITED) reply.set_sum(reply.sum() + money);
      return velmora::proto::PB_RESP_SUCCESS;
    });
  }
};

const World::Member<Invitations> invitations;

}  // namespace
}  // namespace localserver
