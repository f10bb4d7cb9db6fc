#pragma once

#include "runtime/BusyIndicator.h"
#include "ui/component/View.h"
#include "ui/imcomponents/IMTextArea.h"
#include "ui/widgets/BackAbleHeaderBar.h"

namespace velmora {

// The terms of service, to be read.
class TiaoKuanWindow : public View {
 public:
  TiaoKuanWindow();

  const std::shared_ptr<BackAbleHeaderBar> headerBar;
  // The text goes before the screen slides out.
  void removeText();

 protected:
  void createChildren() override;

 private:
  void showText(EventObject&);
  void onText(EventObject&);

  std::shared_ptr<BusyIndicator> busy_;
  std::shared_ptr<IMTextArea> text_;
};

}  // namespace velmora
