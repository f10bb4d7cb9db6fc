#pragma once

#include <QtCore/QDateTime>
#include <QtCore/QJsonObject>
#include <set>

#include "localserver/Ids.h"
#include "localserver/World.h"
#include "localserver/people/People.h"
#include "localserver/zp/Jobs.h"

namespace localserver {

struct Resume {
  qint64 id = 0;
  quint64 uid = 0;
  QString name, phone;
  bool male = false;
  int age = 0;
  // The job seeker's district, as an index in the list of a city's districts. The city is not fixed: it is that of the
  // recruiter's company or, with `isAway`, any other that the recruiter searches. If a city has fewer districts,
  // counting starts again at its first one.
  int district = 0;
  int education = 0, experience = 0;  // indexes in the lists of Resumes
  QString currentJob, wantedJob, evaluation;
  QDateTime updated;
  bool closed = false;
  bool isAway = false;  // lives in another city than the recruiter's company, and is found only by a search there

  bool isNear() const { return !closed && !isAway; }
  int ageBand() const;  // index in Resumes::AGES
};

// A résumé in one of a recruiter's two lists.
struct FiledResume {
  enum List { DOWNLOADED = 1, RECEIVED = 2 };

  qint64 id = 0;  // of this entry, not of the résumé
  const Resume* resume = nullptr;
  List list = RECEIVED;
  QDateTime time;
  Job job = {};  // the job for which the job seeker has applied; its id is 0 if `list` is DOWNLOADED
  // The district that this recruiter was shown for the job seeker. It differs between recruiters: see Resume::district.
  QString district;
  bool read = false;
  bool free = false;
  int group = 0;  // index in Resumes::GROUPS
};

// Stores the job seekers' résumés, and which of them each recruiter has received or downloaded. A recruiter who has
// posts starts with some of both.
class Resumes {
 public:
  // Options to filter by. The id of an option is its index, and the first option of each list is "不限" (any).
  static const QStringList AGES, EXPERIENCES, EDUCATIONS, GROUPS;

  explicit Resumes(World& world);

  // The résumé that was updated last comes first. Pointers to the résumés stay valid as long as the server runs.
  const std::vector<Resume>& all() const { return resumes_; }
  // Returns null if there is none.
  const Resume* find(qint64 id) const;
  const Resume* findByPhone(const QString& phone) const;

  // Returns the résumés that a recruiter has received or downloaded, both lists in one, the newest entry first.
  QList<FiledResume>& filedBy(const Person& recruiter);
  // Returns the recruiter's newest entry of that résumé; null if there is none.
  FiledResume* filed(const Person& recruiter, qint64 resumeId);
  // Whether the recruiter has ever had the résumé, even if it was deleted since, and so knows its phone number.
  bool isKnown(const Person& recruiter, qint64 resumeId) {
    filedBy(recruiter);
    return known_.contains({recruiter.uid, resumeId});
  }
  // Makes a job seeker whom the recruiter does not know yet apply for the open job with the fewest applications.
  // Returns nullopt if no such job seeker is left or no job is open.
  std::optional<FiledResume> apply(const Person& recruiter);
  // Remembers the district that a search has shown for this résumé. If the recruiter downloads the résumé, the list of
  // downloads shows the same district.
  void noteFound(const Person& recruiter, const Resume& resume, const QString& district) {
    foundIn_[{recruiter.uid, resume.id}] = district;
  }
  FiledResume download(const Person& recruiter, const Resume& resume, bool free = false);
  // Removes the résumé from one of the recruiter's lists (see FiledResume::List). Returns false if it was not there.
  bool remove(const Person& recruiter, qint64 resumeId, int list);

  // Returns false if the recruiter has invited the résumé's writer before.
  bool invite(const Person& recruiter, const Resume& resume) {
    return invited_.emplace(recruiter.uid, resume.id).second;
  }
  bool isInvited(const Person& recruiter, const Resume& resume) const {
    return invited_.contains({recruiter.uid, resume.id});
  }
  // Makes the job seekers known to the IM server, so that a recruiter can chat with them.
  void introduceSeekers();

  // Return a résumé as a row of a list. Only the row of a FiledResume has the phone number: a recruiter gets the number
  // with an application or a download.
  QJsonObject row(const Person& recruiter, const Resume& resume) const;
  QJsonObject row(const FiledResume& filed) const;

  static QString dateOf(const QDateTime& time) { return time.toString("yyyy-MM-dd"); }
  // The path of a résumé's page, which takes the résumé's id as "rid".
  static constexpr char PAGE_PATH[] = "/zhaopin/resume";

 private:
  // Returns the job seeker's district as if the job seeker lived in the city of the recruiter's company; empty if that
  // city has no districts. A search does not use it, but returns the district in the city that was searched.
  QString districtOf(const Person& recruiter, const Resume& resume) const;
  QJsonObject row(const Resume& resume, const QString& district) const;
  FiledResume& file(const Person& recruiter, const Resume& resume, FiledResume::List list, const QDateTime& time);

  World& world_;
  Jobs& jobs_;
  std::vector<Resume> resumes_;
  std::map<quint64, QList<FiledResume>> filed_;   // by recruiter
  std::set<std::pair<quint64, qint64>> known_;    // recruiter and résumé, if the recruiter has ever had it
  std::set<std::pair<quint64, qint64>> invited_;  // recruiter and résumé
  // By recruiter and résumé: the district that the recruiter's last search has shown for the job seeker.
  QMap<std::pair<quint64, qint64>, QString> foundIn_;
  qint64 lastDelivery_ = ids::DELIVERIES.first - 1;
};

}  // namespace localserver
