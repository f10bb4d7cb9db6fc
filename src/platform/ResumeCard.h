#pragma once

#include <optional>

#include "platform/DeviceServices.h"

namespace velmora {

// What the card of a job seeker who called says.
struct ResumeCard {
  QString id;  // the whole résumé as JSON
  QString title;
  QString message;

  // None for a résumé without a name.
  static std::optional<ResumeCard> of(const QJsonObject& resume);
};

// How every kind of device tells of the recruiter's calls.
class CallerNews : public IPhoneListenerManager {
 public:
  void hangUp(const QString& number) override;
  void showResumeInfoView(const QJsonObject& resume) override;
};

}  // namespace velmora
