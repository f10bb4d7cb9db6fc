#pragma once

#include <QtCore/QString>
#include <memory>

#include "model/PullDropListDataItem.h"

namespace velmora {

class Json;
struct ZPResumeVo;

// A job seeker whom the site recommends.
struct ZPTalentSelectionVo : PullDropListDataItem {
  QString id;  // his uid
  QString name, sex;
  int age = 0;
  QString educational, position;
  QString distance;  // from the company, in metres
  bool isresume = false;
  QString applyjob, focusjob;  // with a résumé, and without one
  qint64 resumeid = -1;
  QString resumeurl;
  bool ispush = true;  // he can still be invited
  qint64 sortid = 0;
  bool selected = true;  // for the next invitation

  static std::shared_ptr<ZPTalentSelectionVo> parse(const Json& item);
  // What is known of his résumé. It has not been delivered to the recruiter.
  std::shared_ptr<ZPResumeVo> TalentSelectionVoToResumeVo() const;
};

using ZPTalentPtr = std::shared_ptr<ZPTalentSelectionVo>;
using Talents = std::vector<ZPTalentPtr>;

}  // namespace velmora
