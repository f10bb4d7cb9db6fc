/*
 * Describes the saved searches of the "resume" service and how they map to wire fields. One
 * request lists the searches and another deletes some by their ids.
 */
#pragma once

#include "imsocket/client/Wire.h"

namespace velmora {

// Requests and answers of the "resume" service.

// A saved search for résumés.
struct ResumeConditionData {
  QString infoId;
  QString position;
  QString place;
  QString experience;
  QString degree;
  int positionId = 0;
  QString url;
  QString title;
  QString placeId;
  QString positionValue;

  void fields(Wire& wire) {
    wire("info_id", infoId);
    wire("position", position);
    wire("place", place);
    wire("experience", experience);
    wire("degree", degree);
    wire("positionId", positionId);
    wire("url", url);
    wire("title", title);
    wire("placeid", placeId);
    wire("positionvalue", positionValue);
    // This must come after the wire calls, which may set both texts. Only a text that is still
    // null becomes "0"; an empty one stays empty.
    if (placeId.isNull()) placeId = "0";
    if (positionValue.isNull()) positionValue = "0";
  }
};

struct ResumeGetConditionReq : ServerReqBase {};

struct ResumeGetConditionResp : ServerRespBase {
  QList<ResumeConditionData> resumeConditionData;

  void fields(Wire& wire) { wire("cond_data", resumeConditionData); }
};

struct ResumeDelConditionReq : ServerReqBase {
  // Ids of the searches to delete, as in ResumeConditionData::infoId; one request can name
  // several.
  QList<QString> infoIds;

  void fields(Wire& wire) { wire("info_id", infoIds); }
};

}  // namespace velmora
