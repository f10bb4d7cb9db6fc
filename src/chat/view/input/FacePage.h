#pragma once

#include "ui/component/Component.h"

namespace velmora {

// The emoticons in a grid. A tap on one sends CHOSEN with its code.
class FacePage : public Component {
 public:
  static constexpr char CHOSEN[] = "face_chosen";
  static constexpr int COLUMNS = 7, ROWS = 5;

  FacePage();

 protected:
  void paint(QPainter& painter) override;
  bool paintsAt(const QPointF&) const override { return true; }

 private:
  QRectF cell(int index) const;
  void onTap(TouchEvent& event);
};

}  // namespace velmora
