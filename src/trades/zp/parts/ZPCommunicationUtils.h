#pragma once

#include "utils/SmsManager.h"

namespace velmora::ZPCommunicationUtils {

// Dials a job seeker's number. Without one the dialler opens all the same, for the recruiter to type it.
inline void telCall(const QString& number) {
  if (!SmsManager::call(number)) SmsManager::openLink(QUrl("tel:"));
}

}  // namespace velmora::ZPCommunicationUtils
