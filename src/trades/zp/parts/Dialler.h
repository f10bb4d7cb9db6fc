#pragma once

#include "utils/SmsManager.h"

namespace velmora {

// A job seeker's number. Without one the dialler opens all the same, for the recruiter to type it.
inline void dialJobSeeker(const QString& number) {
  if (!SmsManager::call(number)) SmsManager::openLink(QUrl("tel:"));
}

}  // namespace velmora
