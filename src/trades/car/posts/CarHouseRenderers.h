#pragma once

#include "screens/batch/TickableHouseRow.h"

namespace velmora {

// A list row for a house post; no screen uses it yet. A badge marks a pushed post. In batch mode, a tap ticks the row,
// if canBeTicked() allows it.
class CarHouseRenderer : public TickableHouseRow {
 public:
  using Record = PostLstData;

 protected:
  explicit CarHouseRenderer(const std::shared_ptr<BatchSelection>& selection);

  static bool isPushed(const PostLstData& house);
  virtual QString badgeOf(const PostLstData& house) const = 0;
  virtual bool canBeTicked(const PostLstData& house) const = 0;

 private:
  void fill() final;
  void tick(BatchSelection& selection);

  const std::shared_ptr<RowTag> tag_ = std::make_shared<RowTag>();
};

class PushHouseRenderer : public CarHouseRenderer {
 public:
  explicit PushHouseRenderer(const std::shared_ptr<BatchSelection>& selection) : CarHouseRenderer(selection) {}

 private:
  QString badgeOf(const PostLstData& house) const override { return "已刷新" + house.refreshNumName(); }
  bool canBeTicked(const PostLstData&) const override { return true; }
};

class StockHouseRenderer : public CarHouseRenderer {
 public:
  explicit StockHouseRenderer(const std::shared_ptr<BatchSelection>& selection) : CarHouseRenderer(selection) {}

 private:
  QString badgeOf(const PostLstData& house) const override { return house.statusName(); }
  bool canBeTicked(const PostLstData& house) const override { return !isPushed(house); }
};

}  // namespace velmora
