#pragma once

#include <QtCore/QDateTime>
#include <QtCore/QJsonObject>
#include <set>

#include "localserver/Ids.h"
#include "localserver/World.h"
#include "localserver/people/People.h"
#include "localserver/zp/Jobs.h"

namespace localserver {

// What a job seeker has written.
struct Resume {
  qint64 id = 0;
  quint64 uid = 0;
  QString name, phone;
  bool male = false;
  int age = 0;
  int district = 0;                   // counted round the districts of any city
  int education = 0, experience = 0;  // places in the lists of Resumes
  QString currentJob, wantedJob, evaluation;
  QDateTime updated;
  bool closed = false;
  bool isAway = false;  // he lives in another city than the recruiter's company, and is met by a search there alone

  bool isNear() const { return !closed && !isAway; }
  int ageBand() const;  // its place in Resumes::AGES
};

// A résumé in one of a recruiter's two lists.
struct FiledResume {
  enum List { DOWNLOADED = 1, RECEIVED = 2 };

  qint64 id = 0;  // of the delivery
  const Resume* resume = nullptr;
  List list = RECEIVED;
  QDateTime time;
  Job job = {};      // that was applied for
  QString district;  // where he would work for this recruiter
  bool read = false;
  bool free = false;
  int group = 0;  // its place in Resumes::GROUPS
};

// The job seekers' résumés, and those that each recruiter has received or downloaded. He begins with 65 and 62.
class Resumes {
 public:
  // A choice's id is its place, and the first of each is "不限".
  static const QStringList AGES, EXPERIENCES, EDUCATIONS, GROUPS;

  explicit Resumes(World& world);

  // The last updated first. They stay where they are as long as the server lives.
  const std::vector<Resume>& all() const { return resumes_; }
  // Null when there is none.
  const Resume* find(qint64 id) const;
  const Resume* findByPhone(const QString& phone) const;

  // Both lists in one, the newest first.
  QList<FiledResume>& filedBy(const Person& recruiter);
  // The newest entry of that résumé, or null.
  FiledResume* filed(const Person& recruiter, qint64 resumeId);
  // He has received or downloaded it once, and so its phone number: also when he has deleted it since.
  bool isKnown(const Person& recruiter, qint64 resumeId) {
    filedBy(recruiter);
    return known_.contains({recruiter.uid, resumeId});
  }
  // Somebody who is new to him applies now, for the open job with the fewest applications; none when nobody is left, or
  // no job is open.
  std::optional<FiledResume> apply(const Person& recruiter);
  // A search in some city has shown it to him with this district, which a download keeps.
  void noteFound(const Person& recruiter, const Resume& resume, const QString& district) {
    foundIn_[{recruiter.uid, resume.id}] = district;
  }
  FiledResume download(const Person& recruiter, const Resume& resume, bool free = false);
  // Whether it stood in that list.
  bool remove(const Person& recruiter, qint64 resumeId, int list);

  // False when he has invited its writer before.
  bool invite(const Person& recruiter, const Resume& resume) {
    return invited_.emplace(recruiter.uid, resume.id).second;
  }
  bool isInvited(const Person& recruiter, const Resume& resume) const {
    return invited_.contains({recruiter.uid, resume.id});
  }
  // Makes the job seekers known to the IM server, so that a recruiter can chat with them.
  void introduceSeekers();

  // A row as the commands send it: that of a stranger has no phone number.
  QJsonObject row(const Person& recruiter, const Resume& resume) const;
  QJsonObject row(const FiledResume& filed) const;

  static QString dateOf(const QDateTime& time) { return time.toString("yyyy-MM-dd"); }
  // Of a résumé's page, which takes its "rid".
  static constexpr char PAGE_PATH[] = "/zhaopin/resume";

 private:
  // The job seekers whom a recruiter meets live in the city of his company.
  QString districtOf(const Person& recruiter, const Resume& resume) const;
  QJsonObject row(const Resume& resume, const QString& district) const;
  FiledResume& file(const Person& recruiter, const Resume& resume, FiledResume::List list, const QDateTime& time);

  World& world_;
  Jobs& jobs_;
  std::vector<Resume> resumes_;
  std::map<quint64, QList<FiledResume>> filed_;        // by recruiter
  std::set<std::pair<quint64, qint64>> known_;         // recruiter and résumé
  std::set<std::pair<quint64, qint64>> invited_;       // the same
  QMap<std::pair<quint64, qint64>, QString> foundIn_;  // by the same
  qint64 lastDelivery_ = ids::DELIVERIES.first - 1;
};

}  // namespace localserver
