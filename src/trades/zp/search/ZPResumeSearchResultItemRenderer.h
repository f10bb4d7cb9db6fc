#pragma once

#include "events/ViewEvents.h"
#include "screens/PictureButton.h"
#include "screens/Pressable.h"
#include "screens/RecordRow.h"
#include "ui/widgets/TailedLabel.h"
#include "zp/resumes/Resumes.h"

namespace velmora {

using ZPItemRendererClickEvent = DataEvent<ZPResumePtr>;

// A résumé that was found, on a card. Its button calls the job seeker or, without his number, downloads it.
class ZPResumeSearchResultItemRenderer : public Pressable<RecordRow<ZPResumeVo>> {
 public:
  // Both are a ZPItemRendererClickEvent, and bubble.
  static constexpr char ITEM_TEL_CLICK_EVENT[] = "item_tel_click_event",
                        ITEM_DOWNLOAD_CLICK_EVENT[] = "item_download_click_event";

  ZPResumeSearchResultItemRenderer();
  static QString idOf(const ZPResumeVo& resume) { return QString::number(resume.resumeID); }

 private:
  void show(const ZPResumeVo& resume) override;
  void drawBackground(double width, double height) override;
  void place(Element& line, double top);
  void addButton();

  std::shared_ptr<Label> name_, district_, info_;
  std::shared_ptr<TailedLabel> currentJob_;
  std::shared_ptr<BitmapImage> invited_;
  std::shared_ptr<PictureButton> button_;
};

}  // namespace velmora
