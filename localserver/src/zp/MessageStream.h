#pragma once

#include "localserver/chat/ChatServer.h"
#include "localserver/zp/Resumes.h"

namespace localserver {

// The cards of a recruiter's message tab, and the notices that bring new ones. In a lively world job seekers apply and
// look at his phone number while he stays.
class MessageStream {
 public:
  explicit MessageStream(World& world);

  // Each gives the name of who it was; nothing happens for a merchant who does not recruit.
  QString apply(quint64 recruiter);
  QString lookAtPhone(quint64 recruiter, bool withResume);
  void tellOfDownload(const Person& recruiter, const FiledResume& filed) {
    tell(recruiter.uid, "004", card(filed), "zpdownload");
  }
  // Who has looked at his phone number since the server started, as cards.
  const QList<QJsonObject>& looksAt(const Person& recruiter) { return looks_[recruiter.uid]; }
  // He has deleted the résumé, and with it the card of its writer's look.
  void forget(const Person& recruiter, qint64 resumeId) { forgotten_.emplace(recruiter.uid, resumeId); }
  // The three take turns.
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
  std::map<quint64, QList<QJsonObject>> looks_;     // by recruiter
  std::set<std::pair<quint64, qint64>> forgotten_;  // recruiter and résumé
  std::map<quint64, int> turns_, stays_;            // stays are seconds online with an open job
  QTimer life_;
};

}  // namespace localserver
