#pragma once

#include "runtime/BusyIndicator.h"
#include "screens/Screen.h"
#include "ui/imcomponents/IMTextArea.h"

namespace velmora {

// Shows the terms of service.
class TiaoKuanWindow : public Screen {
 public:
  TiaoKuanWindow();

  // Removes the text before the screen slides out.
  void leave() override;

 private:
  void showText(EventObject&);

  std::shared_ptr<BusyIndicator> busy_;
  std::shared_ptr<IMTextArea> text_;
};

}  // namespace velmora
