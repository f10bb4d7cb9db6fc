#include "localserver/line/MerchantOperations.h"
#include "resume/Resume.pb.h"

namespace localserver {
namespace {

// The "resume" service: serves the searches that a recruiter has saved. There is one for each job that the recruiter
// has in the demo's data (Person::posts), except for the searches that the recruiter has deleted.
class SavedSearches {
 public:
  explicit SavedSearches(World& world) {
    namespace resume = velmora::proto::resume;
    MerchantOperations service(world, "resume");
    service.on<resume::CResumeGetConditionReq, resume::CResumeGetConditionResp>(
        "get_condition", [this](Person& merchant, const auto&, auto& reply) {
          for (const Post& job : merchant.posts) {
            if (merchant.recruiter.isEmpty() || deleted_.contains({merchant.uid, job.id})) continue;
            auto& search = *reply.add_cond_data();
            search.set_info_id(job.id);
            search.set_title(job.text.toStdString());
            search.set_position(job.text.section(' ', 1, 1).toStdString());
            search.set_positionid(job.category);
            search.set_experience("不限");
            search.set_degree("不限");
          }
          return velmora::proto::PB_RESP_SUCCESS;
        });
    service.on<resume::CResumeDelConditionReq, Nothing>("del_condition",
                                                        [this](Person& merchant, const auto& request, auto&) {
                                                          for (const quint64 id : request.info_id())
                                                            deleted_.insert({merchant.uid, id});
                                                          return velmora::proto::PB_RESP_SUCCESS;
                                                        });
  }

 private:
  QSet<std::pair<quint64, quint64>> deleted_;  // merchant and search
};

const World::Member<SavedSearches> savedSearches;

}  // namespace
}  // namespace localserver
