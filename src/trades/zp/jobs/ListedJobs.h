#pragma once

#include <QtCore/QMap>

#include "services/recruiter/HireCalls.h"

namespace velmora {

// The first page of the recruiter's jobs, where a new one stands. It tells whether he has published some although no
// answer came.
struct ListedJobs {
  QMap<QString, QString> titles;  // by id

  static void get(HireCalls& hire, const QString& uid, const Reply<ListedJobs>& reply);
  // The ids of those with such titles that were not there before, if there are any.
  std::optional<QStringList> since(const ListedJobs& before, const QStringList& wanted) const;
};

}  // namespace velmora
