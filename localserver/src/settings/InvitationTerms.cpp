#include "localserver/calls/Terms.h"

namespace localserver {
namespace {

// The allowed fields and values of the calls to the "statis" service.
struct InvitationTerms {
  explicit InvitationTerms(World& world) {
    Terms(world, "statis.velmora").has("type", is("0")).has("industry_id", integer(0, 4));
    Terms(world, "statis.invited_list").has("start_id", is("0")).has("count", is("100"));
    for (const char* name : {"statis.invite_data", "statis.rechange_sum"}) Terms(world, name);
    nobodyAsks(world, {"statis.query"});
  }
};

const World::Member<InvitationTerms> invitationTerms;

}  // namespace
}  // namespace localserver
