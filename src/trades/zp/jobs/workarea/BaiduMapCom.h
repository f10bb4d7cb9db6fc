#pragma once

#include "screens/web/PageFrame.h"

namespace velmora {

// The web server's map, on which a place is marked. The page takes its commands from the fragment of its own address,
// and answers by going to a result page with the values in the fragment of that.
class BaiduMapCom : public PageFrame {
 public:
  static constexpr qint64 ANSWER_MS = 15'000;

  struct Position {
    double longitude = 0, latitude = 0;
  };
  using OnPosition = std::function<void(const std::optional<Position>&)>;

  BaiduMapCom();

  // The last of these waits for the page, and none is sent twice in a row.
  void setPos(const Position& position);
  void setCenter(const QString& city);
  // Where the mark stands. Nothing when the page has none or does not say in time; and that at once when it is not
  // there, since nobody can have moved the mark then.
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
