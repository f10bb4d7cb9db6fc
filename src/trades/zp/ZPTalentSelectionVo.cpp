#include "zp/ZPTalentSelectionVo.h"

#include "model/ZPResumeVo.h"
#include "utils/Json.h"

namespace velmora {

ZPTalentPtr ZPTalentSelectionVo::parse(const Json& item) {
  const auto talent = std::make_shared<ZPTalentSelectionVo>();
  talent->id = item["uid"].id();
  talent->name = item["name"].text();
  talent->sex = item["sex"] == 1 ? "男" : "女";
  talent->age = item["age"].toInt();
  talent->educational = item["educational"].text();
  talent->position = item["position"].text();
  talent->distance = item["distance"].text();
  talent->isresume = item["isresume"] == 1;
  talent->applyjob = item["applyjob"].text();
  talent->focusjob = item["focusjob"].text();
  talent->resumeid = item["resumeid"].wholeNumber().value_or(-1);
  talent->resumeurl = item["resumeurl"].text();
  // The server's "ispush" means that the job seeker was invited. The member `ispush` means the opposite: an invitation
  // is still possible. Every value but the text "false" counts as invited.
  talent->ispush = item["ispush"].value().toString() == "false";
  talent->sortid = item["sortid"].wholeNumber().value_or(0);
  return talent;
}

std::shared_ptr<ZPResumeVo> ZPTalentSelectionVo::TalentSelectionVoToResumeVo() const {
  const auto resume = std::make_shared<ZPResumeVo>();
  resume->resumeID = resumeid;
  resume->name = name;
  resume->sex = sex;
  resume->age = age;
  resume->applyJob = applyjob;
  resume->educational = educational;
  resume->ruserId = id;
  resume->url = resumeurl;
  return resume;
}

}  // namespace velmora
