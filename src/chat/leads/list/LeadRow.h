#pragma once

#include "ui/badges/RecentListIconCom.h"
#include "ui/lists/SlidingRow.h"
#include "ui/styles/LabelStyles.h"
#include "ui/widgets/TailedLabel.h"
#include "utils/RandomImage.h"

namespace velmora {

// A customer in one of the lists: his face, his name and the time, and below them a line of what he did or wants.
class LeadRow : public SlidingRow {
 protected:
  struct Shown {
    QString uid, name;
    bool isOnline;
    QString time, line;
    QString lineEnd = {};  // never cut
    bool isNew = false;
    QString status = {};  // at the end of the line; a row without one has an arrow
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
