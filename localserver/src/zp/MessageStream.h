#pragma once

#include "localserver/chat/ChatServer.h"
#include "localserver/zp/Resumes.h"

namespace localserver {

// Serves the cards in a recruiter's message tab, for example of job seekers who have applied, and notifies the
// recruiter of new ones. With World::Options::lively, new cards come while the recruiter is online.
class MessageStream {
 public:
  explicit MessageStream(World& world);

  // Simulate that a job seeker applies, or looks at the recruiter's phone number. Return the job seeker's name; empty
  // if this is not possible, for example because the recruiter has no open job.
  QString apply(quint64 recruiter);
  QString lookAtPhone(quint64 recruiter, bool withResume);
  void tellOfDownload(const Person& recruiter, const FiledResume& filed) {
    tell(recruiter.uid, "004", card(filed), "zpdownload");
  }
  // Returns the cards of all who have looked at the recruiter's phone number since the server started.
  const QList<QJsonObject>& looksAt(const Person& recruiter) { return looks_[recruiter.uid]; }
  // Removes a card from the message tab: the one with the résumé of a job seeker who has looked at the recruiter's
  // phone number. Call it when the recruiter has deleted this résumé.
  void forget(const Person& recruiter, qint64 resumeId) { forgotten_.emplace(recruiter.uid, resumeId); }
  // Simulates the next action of a job seeker, which brings the recruiter a new card. After one job seeker has applied,
  // two others look at the recruiter's phone number. The card of the first has a résumé, that of the second has none.
  void bringNext(quint64 recruiter);

 private:
  void live();
  const Person* recruiterOf(quint64 uid);
  void visit(const Person& recruiter, const Job& job, quint64 seeker);
  QJsonObject card(const FiledResume& filed) const;
  QJsonArray cardsSince(const Person& recruiter, qint64 sortId);
  QJsonValue callerCard(const Person& recruiter, const QString& phone);
  void tell(quint64 recruiter, const char* tid, const QJsonObject& card, const QString& dataType = {});

  World& world_;
  People& people_;
  ChatServer& chat_;
  Resumes& resumes_;
  Jobs& jobs_;
  std::map<quint64, QList<QJsonObject>> looks_;     // by recruiter: cards about looks at the recruiter's phone number
  std::set<std::pair<quint64, qint64>> forgotten_;  // recruiter and résumé, if the recruiter has deleted it
  // Both by recruiter. `turns_` counts the calls of bringNext(), and decides what the next card shows. `stays_` counts
  // the seconds online with an open job, and decides when the next card comes.
  std::map<quint64, int> turns_, stays_;
  QTimer life_;
};

}  // namespace localserver
