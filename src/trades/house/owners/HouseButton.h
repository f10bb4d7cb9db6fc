#pragma once

#include "house/owners/Owners.h"
#include "ui/component/Button.h"

namespace velmora {

// The button of an owner's listing. Its caption offers to grab the listing or to call the owner, or says that the
// broker is too late. The screen must handle the tap.
class HouseButton : public ButtonBase {
 public:
  static constexpr double WIDTH = 182, HEIGHT = 69;

  HouseButton();

  void show(House::State state);
  void setText(const QString& text) { label_->setText(text); }
  void setState(const QString& state) override;

 protected:
  void commitProperties() override;
  void layoutContents(double width, double height) override;
  void drawBackground(double width, double height) override;

 private:
  bool down() const { return state() == BUTTON_DOWN; }

  House::State shown_ = House::NORMAL;
  const std::shared_ptr<Label> label_ = add<Label>();
};

// The owner's number beside a small telephone icon. Both are grey until the broker has grabbed the listing.
class SignedLabel : public HGroup {
 public:
  SignedLabel();
  void show(const House& house);

 private:
  const std::shared_ptr<BitmapImage> icon_ = add<BitmapImage>();
  const std::shared_ptr<Label> number_ = add<Label>();
};

}  // namespace velmora
