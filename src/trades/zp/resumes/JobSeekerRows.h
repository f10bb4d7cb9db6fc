#pragma once

#include "events/ViewEvents.h"
#include "model/Chat.h"
#include "screens/Pressable.h"
#include "screens/RecordRow.h"
#include "zp/resumes/ZPResumeModel.h"

namespace velmora {

// The content of a row of the inbox: a name with a note, one or two lines below, and a button to call.
class JobSeekerLines : public Group {
 public:
  // Sent when the button to call is tapped. It carries the phone number, and bubbles. The tap itself does not reach the
  // row.
  static constexpr char MESSAGE_CALL_PHONE[] = "message_call_phone";
  using CallEvent = DataEvent<QString>;

  struct Shown {
    QString name, note;
    QStringList lines;
    const Style& nameStyle;
    const Style& noteStyle;
    const Style& lineStyle;
    QString phone = {};  // if empty, there is no button to call
  };

  explicit JobSeekerLines(double longestName);

  void show(const Shown& shown);

 private:
  std::shared_ptr<VGroup> texts_;
  std::shared_ptr<Label> name_, note_;
  std::array<std::shared_ptr<Label>, 2> lines_;
  std::shared_ptr<ButtonBase> call_;
  QString phone_;
};

template <class Record>
class JobSeekerRow : public Pressable<RecordRow<Record>> {
 protected:
  static constexpr double HEIGHT = 150, LINE_LEFT = 20;

  explicit JobSeekerRow(double longestName)
      : Pressable<RecordRow<Record>>(HEIGHT), lines(this->content->template add<JobSeekerLines>(longestName)) {}

  void drawBackground(double, double) override {
    this->isPrompt() ? this->graphics().clear() : this->drawGround(this->PLAIN, LINE_LEFT);
  }

  const std::shared_ptr<JobSeekerLines> lines;
};

class ZPResumeItemRenderer : public JobSeekerRow<ZPResumeVo> {
 public:
  ZPResumeItemRenderer();
  // Combines the ids of the résumé and of its delivery, because one résumé may have been sent for several jobs.
  static QString idOf(const ZPResumeVo& resume);

 private:
  void show(const ZPResumeVo& resume) override;
};

class ZPJobseekerPhoneRenderer : public JobSeekerRow<ZPJobseekerPhoneVo> {
 public:
  ZPJobseekerPhoneRenderer();
  static QString idOf(const ZPJobseekerPhoneVo& record);

 private:
  void show(const ZPJobseekerPhoneVo& record) override;
};

class ZPJobseekerChatRenderer : public JobSeekerRow<RecentMessageListVo> {
 public:
  ZPJobseekerChatRenderer();

 private:
  void show(const RecentMessageListVo& talk) override;
};

}  // namespace velmora
