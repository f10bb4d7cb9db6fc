/*
 * Fills the desk's row of post counts and sets up its visit counter, which reads the shared
 * CarWorkbenchData instead of being handed a number.
 */
#include "car/desk/CarWorkbench.h"

#include "model/CarWorkbenchData.h"
#include "utils/Figure.h"

namespace velmora {

CarOperateGroupCY::CarOperateGroupCY() : OperateGroup("resource3_0/desk/car.png", "车源管理") {
  setCounts({});
}

void CarOperateGroupCY::setCounts(const CarIMSocketManager::Counts& counts) {
  // Merges by list: with 3 and 5 stored, an answer that has only 4 for the first list leaves 4 and
  // 5. Lists without any count show NOT_KNOWN.
  counts_.insert(counts);
  QStringList lists;
  for (const CarListKind* const kind : CarConstDefinition::offered()) {
    const auto count = counts_.find(kind->postType);
    lists.append(QString("%1<font color='#0fb3ea'>%2</font>")
                     .arg(kind->caption, count == counts_.end() ? NOT_KNOWN : QString::number(*count)));
  }
  setRemark(lists.join(' '));
}

CarWorkbench::CarWorkbench() : DeskScreen(RollingNumber::COUNTER) {
  recLabel->setShown(false);
  count([] { return CarWorkbenchData::getInstance().todayVisitCount.value(); }, [] { return 0; });
  addToolsRow(/*isSimple=*/true);
}

}  // namespace velmora
