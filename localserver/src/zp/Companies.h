#pragma once

#include <QtCore/QJsonArray>

#include "localserver/places/Places.h"
#include "localserver/zp/HireService.h"

namespace localserver {

// One of the lists that a profile is chosen from. Its ids count up from the first.
struct CompanyOptions {
  int firstId;
  QStringList names;

  bool has(int id) const { return id >= firstId && id < firstId + names.size(); }
  QJsonArray rows() const;
  QString namesOf(const QString& ids) const;
};

// The profiles of the recruiters' companies. A save changes the keys that it carries and leaves the others.
class Companies {
 public:
  static const CompanyOptions TRADES, NATURES, SIZES;

  explicit Companies(World& world);

  // The code of its kind of shop; empty without one.
  QString typeOf(const Person& recruiter) { return saved(recruiter, "typeid"); }
  // What was saved last under a key of "setcominfo".
  QString saved(const Person& recruiter, const QString& key) { return savedBy(recruiter).value(key); }
  // The id of its city; the site's first without a company.
  int cityOf(const Person& recruiter);

  // A save has asked that these benefits replace those of all his jobs.
  std::function<void(const Person& recruiter, const QString& welfareIds)> onWelfareForAllJobs;

 private:
  using Saved = QMap<QString, QString>;  // by the keys of "setcominfo"

  Saved& savedBy(const Person& recruiter);
  QJsonValue save(Person& recruiter, const HireService::Values& values);
  Locality localityOf(int id) const;
  QJsonObject profileOf(const Person& recruiter);

  const Places& places_;
  std::map<quint64, Saved> saved_;
};

}  // namespace localserver
