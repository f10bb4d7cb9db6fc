#pragma once

#include "events/ViewEvents.h"
#include "screens/PictureButton.h"
#include "screens/Pressable.h"
#include "screens/RecordRow.h"
#include "ui/widgets/TailedLabel.h"
#include "zp/resumes/Resumes.h"

namespace velmora {

using ZPItemRendererClickEvent = DataEvent<ZPResumePtr>;

// A card with a résumé that was found. Its button calls the job seeker or, without a number, downloads the résumé.
class ZPResumeSearchResultItemRenderer : public Pressable<RecordRow<ZPResumeVo>> {
 public:
  // Sent when the button on the card is tapped: to call the job seeker, or to download the résumé. Both events are a
  // ZPItemRendererClickEvent, and bubble up to the list.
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
