#pragma once

#include <QtCore/QHash>
#include <functional>

#include "localserver/calls/Calls.h"

namespace velmora {

// Complains if the app sends the same request over and over.
class Circles {
 public:
  explicit Circles(std::function<void(const QString& wrong)> complain) : complain_(std::move(complain)) {}

  void hear(const localserver::Call& call);

 private:
  const std::function<void(const QString&)> complain_;
  qint64 since_ = 0;
  QHash<QString, int> asked_;  // how often each request was sent after `since_`
};

}  // namespace velmora
