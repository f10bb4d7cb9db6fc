#pragma once

#include "house/owners/Owners.h"
#include "ui/component/Button.h"

namespace velmora {

// The pill that says what can be done with an owner's listing: grab it, call the owner, or nothing any more.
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

// The owner's number behind a small receiver, both grey until the listing is the broker's.
class SignedLabel : public HGroup {
 public:
  SignedLabel();
  void show(const House& house);

 private:
  const std::shared_ptr<BitmapImage> icon_ = add<BitmapImage>();
  const std::shared_ptr<Label> number_ = add<Label>();
};

}  // namespace velmora
