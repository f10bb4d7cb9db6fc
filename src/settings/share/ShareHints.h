#pragma once

#include "platform/ShareKit.h"

namespace velmora {

// The app's name and slogan, as social networks show them.
namespace ShareSite {
inline constexpr char NAME[] = "OrvaneVelmora";
inline constexpr char SLOGAN[] = "Orvane商家专属营销平台";
}  // namespace ShareSite

// Tells the merchant the result of a share, unless the social network's own app shows it. Each instance reports all
// shares, since the share kit's events do not say which feature has started one.
class ShareHints : public CallbackOwner {
 public:
  // `cancelledMode` is the TinyAlertMode of the hint that a share was cancelled.
  explicit ShareHints(const char* cancelledMode);

 private:
  void onShare(ShareEvent& report);
  void onAuthorisation(ShareEvent& report);

  const char* const cancelledMode_;
};

}  // namespace velmora
