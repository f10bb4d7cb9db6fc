#pragma once

#include "ui/badges/RecentListIconCom.h"
#include "ui/lists/SlidingRow.h"
#include "ui/styles/LabelStyles.h"
#include "ui/widgets/TailedLabel.h"
#include "utils/RandomImage.h"

namespace velmora {

// A row with a customer: picture, name and time, and below them a line about what the customer did or is looking for.
class LeadRow : public SlidingRow {
 protected:
  struct Shown {
    QString uid, name;
    bool isOnline;
    QString time, line;
    QString lineEnd = {};  // added to the line, and never cut
    bool isNew = false;
    QString status = {};  // text at the right end of the line; if empty, the row has an arrow
    const Style* statusStyle = nullptr;
  };

  explicit LeadRow(const Style& lineStyle = styles::GrayLabel_30);
  void show(const Shown& shown);

 private:
  void showFace(const QString& uid);

  const std::shared_ptr<RecentListIconCom> face_;
  const std::shared_ptr<VGroup> lines_;
  std::shared_ptr<Label> name_, time_, status_;
  std::shared_ptr<TailedLabel> line_;
  const std::shared_ptr<BitmapImage> arrow_, newMark_;
  RandomImage::Look look_;
};

}  // namespace velmora
