#include "localserver/calls/Terms.h"

namespace localserver {
namespace {

// The calls for a desk's figures have no fields: the server knows from the IM connection who asks.
struct DeskTerms {
  explicit DeskTerms(World& world) {
    for (const char* const name : {"vip.get_info", "vip.get_issue_info", "vip.get_recommend_count"}) Terms(world, name);
  }
};

const World::Member<DeskTerms> deskTerms;

}  // namespace
}  // namespace localserver
