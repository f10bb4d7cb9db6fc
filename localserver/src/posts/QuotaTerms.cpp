#include "localserver/posts/Channels.h"

namespace localserver {
namespace {

// The allowed fields and values of the calls by which members promote, refresh or delete listings and read quotas.
struct QuotaTerms {
  explicit QuotaTerms(World& world) {
    const Judge membership = is("100301");
    for (const char* count : {"/promotedcount", "/promotecount", "/refreshedcount", "/refreshcount"})
      Terms(world, count).has("cateId", channelOfHis()).has("productId", membership);

    Terms(world, "/promote")
        .changes()
        .has("infoId", hisPost())
        .has("promotionDays", oneOf({1, 2, 3, 5, 7}))
        .has("productId", membership);
    for (const char* action : {"/cancelpromote", "/refresh"})
      Terms(world, action).changes().has("infoId", hisPost()).has("productId", membership);
    Terms(world, "/infoispromte")
        .has("cateId", channelOfPost("infoId"))
        .has("infoId", hisPost())
        .has("productId", membership);
    Terms(world, "/delete/").changes().has("infoIds", hisPost());
  }
};

const World::Member<QuotaTerms> quotaTerms;

}  // namespace
}  // namespace localserver
