#pragma once

#include <optional>

#include "platform/DeviceServices.h"

namespace velmora {

// The text of the pop-up that tells a recruiter, after a phone call, which job seeker has called.
struct ResumeCard {
  QString id;  // the whole résumé as JSON, since an Android phone returns only this field after a tap on the card
  QString title;
  QString message;

  // Returns nullopt if the résumé has no name.
  static std::optional<ResumeCard> of(const QJsonObject& resume);
};

// Base of the phone listeners of Android and the desktop: dispatches their events about calls and résumés.
class CallerNews : public IPhoneListenerManager {
 public:
  void hangUp(const QString& number) override;
  void showResumeInfoView(const QJsonObject& resume) override;
};

}  // namespace velmora
