#pragma once

#include <QtCore/QString>

#include "model/PullDropListDataItem.h"

namespace velmora {

// A job seeker's résumé, as one row of a list. After changing the record, call redraw() of each PagedList that shows
// it, since the lists do not notice the change.
struct ZPResumeVo : PullDropListDataItem {
  qint64 resumeID = -1;
  QString name = "";
  QString district = "";
  QString sex = "";  // "男" or "女"
  int age = 0;
  QString Phone = "";
  QString experience = "";
  QString currentJob = "";
  QString applyJob = "";  // the job that the job seeker has applied for or wants
  QString sendDate = "";
  QString updateDate = "";
  QString educational = "";
  QString url = "";  // address of the résumé's page
  QString evaluation = "";
  bool isGive = true;    // the recruiter got the résumé free of charge
  bool isClose = false;  // the job seeker has withdrawn the résumé, so it cannot be opened
  bool isRead = false;
  bool isDownload = false;  // the row is in the list of résumés that the recruiter has downloaded
  bool isGroup = false;     // the row is in the list of résumés that the recruiter has sorted into groups
  qint64 sortDate = 0;      // time by which the recruiter's message tab sorts the résumé
  QString ruserId = "";     // the job seeker's uid; empty if the server sent none
  qint64 id = 0;            // id of the entry in the recruiter's list, not of the résumé; 0 if unknown
  int type = 0;
  bool isVelmoraPushed = false;  // the recruiter has invited this job seeker already
};

}  // namespace velmora
