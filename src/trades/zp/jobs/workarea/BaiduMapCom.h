#pragma once

#include "screens/web/PageFrame.h"

namespace velmora {

// A web page with a map, on which the recruiter marks a place. The app sends commands in the fragment of the page's
// address, such as "#getPos". The page answers by opening an address with the result: "result.html#2&116.4&39.9".
class BaiduMapCom : public PageFrame {
 public:
  static constexpr qint64 ANSWER_MS = 15'000;

  struct Position {
    double longitude = 0, latitude = 0;
  };
  using OnPosition = std::function<void(const std::optional<Position>&)>;

  BaiduMapCom();

  // Set the mark to a position, or show a city. While the map is loading, only the latest of these commands is kept,
  // and sent afterwards. A command that is the same as the last one is ignored.
  void setPos(const Position& position);
  void setCenter(const QString& city);
  // Answers with the position of the mark on the map. Answers nullopt if there is no mark, if the page is not loaded,
  // or if it does not answer in time. The caller then keeps the position that it had before.
  void getPos(OnPosition answer);

 private:
  void want(const QString& command);
  void send(const QString& command);
  void onAddress(EventObject&);
  void tell(const std::optional<Position>& position);

  const QString address_;
  QString wanted_;
  bool loaded = false;
  OnPosition asking_;
  Timer patience_;
};

}  // namespace velmora
