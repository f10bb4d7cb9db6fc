#include "localserver/calls/Terms.h"

namespace localserver {
namespace {

// The line knows whose figures a desk asks for.
struct DeskTerms {
  explicit DeskTerms(World& world) {
    for (const char* const name : {"vip.get_info", "vip.get_issue_info", "vip.get_recommend_count"}) Terms(world, name);
  }
};

const World::Member<DeskTerms> deskTerms;

}  // namespace
}  // namespace localserver
