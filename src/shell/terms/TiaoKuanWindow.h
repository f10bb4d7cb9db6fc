#pragma once

#include "runtime/BusyIndicator.h"
#include "screens/Screen.h"
#include "ui/imcomponents/IMTextArea.h"

namespace velmora {

// The terms of service, to be read.
class TiaoKuanWindow : public Screen {
 public:
  TiaoKuanWindow();

  // The text goes before the screen slides out.
  void leave() override;

 private:
  void showText(EventObject&);

  std::shared_ptr<BusyIndicator> busy_;
  std::shared_ptr<IMTextArea> text_;
};

}  // namespace velmora
