#pragma once

#include <QtCore/QString>

#include "model/PullDropListDataItem.h"

namespace velmora {

// A job seeker's card: a row of the résumé lists and of the recruitment message stream. Who changes a card tells the
// lists that show it (ItemList::itemUpdated).
struct ZPResumeVo : PullDropListDataItem {
  qint64 resumeID = -1;
  QString name = "";
  QString district = "";
  QString sex = "";  // as shown
  int age = 0;
  QString Phone = "";
  QString experience = "";
  QString currentJob = "";
  QString applyJob = "";  // the job applied for, or the one wanted
  QString sendDate = "";
  QString updateDate = "";
  QString educational = "";
  QString url = "";  // of the résumé's page
  QString evaluation = "";
  bool isGive = true;    // free of charge
  bool isClose = false;  // closed by the job seeker
  bool isRead = false;
  bool isDownload = false;  // a row of the downloaded list
  bool isGroup = false;     // a row of the group list
  qint64 sortDate = 0;      // places it in the message stream
  QString ruserId = "";     // the job seeker's uid; empty when the server gave none
  qint64 id = 0;            // of this delivery
  int type = 0;
  bool isVelmoraPushed = false;  // the recruiter has invited this job seeker already
};

}  // namespace velmora
