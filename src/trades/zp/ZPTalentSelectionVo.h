#pragma once

#include <QtCore/QString>
#include <memory>

namespace velmora {

// A job seeker whom the site recommends.
struct ZPTalentSelectionVo {
  QString id;  // his uid
  qint64 resumeid = -1;
  QString name, sex;
  int age = 0;
  QString applyjob, educational;
  QString resumeurl;
  bool ispush = true;  // he can still be invited
  qint64 sortid = 0;
};

using ZPTalentPtr = std::shared_ptr<ZPTalentSelectionVo>;

}  // namespace velmora
