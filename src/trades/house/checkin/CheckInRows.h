#pragma once

#include "house/checkin/CheckIn.h"
#include "screens/Columns.h"
#include "screens/RecordRow.h"

namespace velmora {

// A white row of the check-in screens, with a line below. The line is indented, except below the last row of a column.
class CheckInRow : public Group {
 public:
  static constexpr double MARGIN = 30, TEXT_LEFT = 100;
  static constexpr QRgb GROUND = 0xF5F2F0;  // the background of the check-in screens, visible between blocks of rows

 protected:
  CheckInRow();

  // Adds the group for the row's two lines of text. It leaves room for the icon at the left, and `roomAtRight` at the
  // right.
  std::shared_ptr<VGroup> addLines(double roomAtRight);
  void drawBackground(double width, double height) override;

  bool pressed_ = false;
};

// A row with a community, the broker's rank there, and the check-in button, which does nothing after today's check-in.
class BrokerStationRenderer : public CheckInRow {
 public:
  // `open` is called for taps beside the button; without it, they do nothing.
  BrokerStationRenderer(const VilageInfo& community, std::function<void()> checkIn, std::function<void()> open = {});
};

// A row with one broker of a community's ranking.
class BrokerRankListRender : public CheckInRow {
 public:
  explicit BrokerRankListRender(const RankInfo& broker);
};

// A row that says why a list has no rows: they are still loading, could not be loaded, or do not exist.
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
// Adds a grey text with space around it. The text may contain markup.
std::shared_ptr<Label> addCheckInRemark(VGroup& column, const QString& html);

}  // namespace velmora
