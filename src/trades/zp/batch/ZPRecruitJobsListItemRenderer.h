#pragma once

#include "screens/RecordRow.h"
#include "zp/batch/Batch.h"
#include "zp/parts/TapArea.h"

namespace velmora {

// A proposed job as a card of two lines: its tick, title and salary, and below them its description.
class ZPRecruitJobsListItemRenderer : public RecordRow<ZPBatchPublishVo> {
 public:
  static constexpr QRgb GROUND = 0xF5F2F0;  // background colour between the cards

  enum Part { CHECK, WAGE, INPUT };
  using OnTap = std::function<void(Part, const std::shared_ptr<ZPBatchPublishVo>&)>;

  explicit ZPRecruitJobsListItemRenderer(OnTap tapped);

 private:
  std::function<void()> tapOn(Part part);
  std::shared_ptr<Label> addValue(Part part, double left, double top);
  void show(const ZPBatchPublishVo& proposed) override;
  void layoutContents(double width, double height) override;
  void drawBackground(double width, double height) override;

  const OnTap tapped_;
  const std::shared_ptr<TickArea> title_;
  const std::shared_ptr<Label> salary_, description_;
};

}  // namespace velmora
