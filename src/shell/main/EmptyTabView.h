#pragma once

#include "ui/component/View.h"
#include "ui/widgets/BackAbleHeaderBar.h"

namespace velmora {

// The page of a tab whose module is not part of this build: its title and nothing else.
class EmptyTabView : public View {
 public:
  explicit EmptyTabView(const QString& title) : title_(title) {
    setEffectPlayOver(true);
    setBackgroundColor(0xF5F2F0);
  }

 protected:
  void createChildren() override {
    View::createChildren();
    add<BackAbleHeaderBar>(title_)->returnBtn->setVisible(false);
  }

 private:
  const QString title_;
};

}  // namespace velmora
