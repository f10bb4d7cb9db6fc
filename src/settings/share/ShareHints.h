#pragma once

#include "platform/ShareKit.h"

namespace velmora {

// The app as the social networks show it.
namespace ShareSite {
inline constexpr char NAME[] = "OrvaneVelmora";
inline constexpr char SLOGAN[] = "Orvane商家专属营销平台";
}  // namespace ShareSite

// Tells the merchant how a share has ended, where the network's own app does not. The kit's reports name no sender, so
// it hears them all.
class ShareHints : public CallbackOwner {
 public:
  // With the TinyAlertMode in which a cancelled share is told.
  explicit ShareHints(const char* cancelledMode);

 private:
  void onShare(ShareEvent& report);
  void onAuthorisation(ShareEvent& report);

  const char* const cancelledMode_;
};

}  // namespace velmora
