#pragma once

#include "house/checkin/CheckIn.h"
#include "screens/Columns.h"
#include "screens/RecordRow.h"

namespace velmora {

// A white row of the check-in screens, to stand in a column. The line below the last one spans the full width.
class CheckInRow : public Group {
 public:
  static constexpr double MARGIN = 30, TEXT_LEFT = 100;
  static constexpr QRgb GROUND = 0xF5F2F0;  // between the columns

 protected:
  CheckInRow();

  // The row's two lines, between its sign and this much room at its right.
  std::shared_ptr<VGroup> addLines(double roomAtRight);
  void drawBackground(double width, double height) override;

  bool pressed_ = false;
};

// A community, how the broker stands there, and the button to check in, which does nothing once that is done.
class BrokerStationRenderer : public CheckInRow {
 public:
  // Without `open` the rest of the row takes no taps.
  BrokerStationRenderer(const VilageInfo& community, std::function<void()> checkIn, std::function<void()> open = {});
};

// One broker of a community's ranking.
class BrokerRankListRender : public CheckInRow {
 public:
  explicit BrokerRankListRender(const RankInfo& broker);
};

// Stands in the place of rows that are not there.
class CheckInNoticeRow : public CheckInRow {
 public:
  explicit CheckInNoticeRow(const QString& notice);
};

class BrokerHistoryListRenderer : public RecordRow<PastCheckIn> {
 public:
  BrokerHistoryListRenderer();
  static QString idOf(const PastCheckIn& checkIn) { return checkIn.id; }

 private:
  void show(const PastCheckIn& checkIn) override;

  const std::shared_ptr<Label> time_, title_;
};

void destroyRowsOf(VGroup& column);
// A grey text with air around it, which may be marked up.
std::shared_ptr<Label> addCheckInRemark(VGroup& column, const QString& html);

}  // namespace velmora
