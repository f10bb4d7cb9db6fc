#include "localserver/line/MerchantOperations.h"
#include "mis/Mis.pb.h"

namespace localserver {
namespace {

// Serves the "mis" service: accepts every complaint that names a user or a group, and ignores it.
struct Complaints {
  explicit Complaints(World& world) {
    MerchantOperations(world, "mis")
        .on<velmora::proto::mis::CComplainReq, Nothing>("complain", [](Person&, const auto& request, auto&) {
          return done(request.has_gid() || request.has_target_uid());
        });
  }
};

const World::Member<Complaints> complaints;

}  // namespace
}  // namespace localserver
