#pragma once

#include "screens/RequestMixin.h"

namespace velmora {

// Shows popular positions below the search field, until the recruiter has searched.
class ZPResumeSearchStartView : public Panel {
 public:
  explicit ZPResumeSearchStartView(std::function<void(const QString& position)> search);

 private:
  void showPositions(const QStringList& positions);
  void addPosition(Group& rows, const QString& position);

  const std::function<void(const QString&)> search_;
};

}  // namespace velmora
