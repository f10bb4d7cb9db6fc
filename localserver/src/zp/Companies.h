#pragma once

#include <QtCore/QJsonArray>

#include "localserver/places/Places.h"
#include "localserver/zp/HireService.h"

namespace localserver {

// The options for one field of a company's profile. Their ids count up from the first.
struct CompanyOptions {
  int firstId;
  QStringList names;

  bool has(int id) const { return id >= firstId && id < firstId + names.size(); }
  QJsonArray rows() const;
  QString namesOf(const QString& ids) const;
};

// The profiles of the recruiters' companies. Saving one changes only the keys that are sent.
class Companies {
 public:
  static const CompanyOptions TRADES, NATURES, SIZES;

  explicit Companies(World& world);

  // Returns the code of the company's kind of shop; empty if none was saved.
  QString typeOf(const Person& recruiter) { return saved(recruiter, "typeid"); }
  // Returns the value of the company's field `key`, as the command "setcominfo" names and saves it; empty if none is
  // saved.
  QString saved(const Person& recruiter, const QString& key) { return savedBy(recruiter).value(key); }
  // Returns the id of the company's city, or that of the site's first city if there is no company.
  int cityOf(const Person& recruiter);

  // Called when a recruiter saves the company's profile and chooses to give all jobs the employee benefits in it.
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
