#include "localserver/zp/HireService.h"

namespace localserver {
namespace {

// Takes what the job forms send, and gives it back to them.
class JobPublishing {
 public:
  explicit JobPublishing(World& world) {
    HireService& hire = world.get<HireService>();
    hire.onCommand("canpublishjob", [](Person&, const auto&) { return QJsonObject{{"canpublish", true}}; });
  }
};

const World::Member<JobPublishing> jobPublishing;

}  // namespace
}  // namespace localserver
