#pragma once

#include "screens/Screen.h"

namespace velmora {

// The page that tells of the free résumés just taken. Once it has come, a button leads on to the search.
class ZPReceiveResumeView : public Screen {
 public:
  // Without an address it is the usual page.
  explicit ZPReceiveResumeView(const QString& url);

 private:
  void search();
};

}  // namespace velmora
