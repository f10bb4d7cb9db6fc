#pragma once

#include <QtCore/QSet>
#include <QtCore/QString>

namespace localserver {

// Values that the server has sent to brokers about the owners' listings. OwnerTerms checks that brokers send back no
// others.
struct OwnerListingsTold {
  QSet<QString> countedAt;                    // time stamps that the server has sent with its counts of new listings
  QSet<std::pair<QString, QString>> granted;  // the broker's uid and the listing's id
};

}  // namespace localserver
