#pragma once

#include "screens/Screen.h"

namespace velmora {

// Shows the web page about the free résumés just received. Once it is loaded, a button opens the résumé search.
class ZPReceiveResumeView : public Screen {
 public:
  // If the address is empty, the default page is shown.
  explicit ZPReceiveResumeView(const QString& url);

 private:
  void search();
};

}  // namespace velmora
