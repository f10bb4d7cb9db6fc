#pragma once

#include "utils/SmsManager.h"

namespace velmora::ZPCommunicationUtils {

// Opens the dialler with a job seeker's number. Without a valid number, opens it empty, so that the recruiter can type
// one.
inline void telCall(const QString& number) {
  if (!SmsManager::call(number)) SmsManager::openLink(QUrl("tel:"));
}

}  // namespace velmora::ZPCommunicationUtils
