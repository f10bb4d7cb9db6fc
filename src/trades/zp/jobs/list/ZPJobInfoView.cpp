#include "zp/jobs/list/ZPJobInfoView.h"

#include <QtCore/QRandomGenerator>

#include "screens/web/PageFrame.h"
#include "services/calls/Parameter.h"

namespace velmora {
namespace {

constexpr qint64 JOB_PAGE_DEADLINE_MS = 60'000;
constexpr double JOB_PAGE_TAGS = 1000;

}  // namespace

ZPJobInfoView::ZPJobInfoView(const QString& joburl) : Screen("职位详情") {
  // No cache on the way knows this address.
  const QString tag = QString::number(QRandomGenerator::global()->bounded(JOB_PAGE_TAGS), 'f');
  body->add<PageFrame>()->load(withQuery(joburl, {{"velmoraT", tag}}), JOB_PAGE_DEADLINE_MS);
}

}  // namespace velmora
