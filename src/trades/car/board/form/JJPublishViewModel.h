#pragma once

#include "car/board/QuickBusinessModel.h"

namespace velmora {

// Where and how the dealer is reached. That of his last post fills the next form.
struct UrgentContact {
  QString publishCity, cityID, userName, telNumber;

  static UrgentContact stored();
  void store() const;
};

// A post as the form hands it over.
struct JJPublishVo {
  const UrgentKind* kind = nullptr;
  QString info;
  QStringList imageUrls;  // paths on the picture site
  UrgentContact contact;
};

namespace JJPublishEvents {
// It is answered as soon as the server has.
inline constexpr Event<JJPublishVo, Reply<Nothing>> PUBLISH_INFO{"publish_info"};
}  // namespace JJPublishEvents

class JJPublishViewModel : public QuickBusinessModel {
 public:
  static constexpr qint64 REVIEW_MS = 7000;  // from when a post is accepted until the server's lists hold it

  void publish(const JJPublishVo& post, const Reply<Nothing>& reply);
};

}  // namespace velmora
