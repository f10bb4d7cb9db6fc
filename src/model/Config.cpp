/*
 * Holds the emoticon table and swaps one emoticon code in a text for a placeholder.
 * FaceCodes::in() looks codes up in this table and returns places that point to its entries;
 * replaceFaceStr() then chooses among those places by comparing the pointers. The order of the
 * array therefore decides which emoticon is replaced first.
 */
#include "model/Config.h"

#include "model/FaceCodes.h"

namespace velmora {

// Do not change the order: the emoticon panel shows the emoticons in this order, and replaceFaceStr() replaces the one
// that comes first.
const Config::Face Config::faceDict[33] = {
    {"/hh", "face5", "../res/face/face (6).png"},   {"/sj", "face28", "../res/face/face (29).png"},
    {"/kl", "face0", "../res/face/face (1).png"},   {"/lh", "face1", "../res/face/face (2).png"},
    {"/fn", "face9", "../res/face/face (10).png"},  {"/hj", "face7", "../res/face/face (8).png"},
    {"/jo", "face15", "../res/face/face (16).png"}, {"/jy", "face25", "../res/face/face (26).png"},
    {"/yu", "face32", "../res/face/face (33).png"}, {"/wa", "face12", "../res/face/face (13).png"},
    {"/bs", "face21", "../res/face/face (22).png"}, {"/qi", "face14", "../res/face/face (15).png"},
    {"/wk", "face4", "../res/face/face (5).png"},   {"/hs", "face8", "../res/face/face (9).png"},
    {"/ll", "face26", "../res/face/face (27).png"}, {"/ws", "face3", "../res/face/face (4).png"},
    {"/se", "face30", "../res/face/face (31).png"}, {"/wx", "face24", "../res/face/face (25).png"},
    {"/yw", "face19", "../res/face/face (20).png"}, {"/ad", "face22", "../res/face/face (23).png"},
    {"/xx", "face11", "../res/face/face (12).png"}, {"/sm", "face31", "../res/face/face (32).png"},
    {"/bf", "face27", "../res/face/face (28).png"}, {"/qq", "face2", "../res/face/face (3).png"},
    {"/cd", "face10", "../res/face/face (11).png"}, {"/kb", "face13", "../res/face/face (14).png"},
    {"/he", "face16", "../res/face/face (17).png"}, {"/ks", "face17", "../res/face/face (18).png"},
    {"/hi", "face20", "../res/face/face (21).png"}, {"/hp", "face29", "../res/face/face (30).png"},
    {"/ku", "face23", "../res/face/face (24).png"}, {"/ng", "face18", "../res/face/face (19).png"},
    {"/di", "face6", "../res/face/face (7).png"},
};

QString Config::replaceFaceStr(const QString& text) {
  const std::vector<FaceCodes::Place> faces = FaceCodes::in(text);
  // These pointers all lead into faceDict, so the smallest belongs to the entry nearest the
  // table's start. If that code occurs twice, min_element returns its first place in the text. In
  // "/kl/hh", "/kl" is entry 2 and "/hh" is entry 0, so the result is "/kl[表情]".
  const auto first = std::ranges::min_element(faces, {}, &FaceCodes::Place::face);
  // If no code was found, `first` is the end iterator and must not be dereferenced. The text then
  // comes back unchanged, which lets a caller's loop stop.
  return first == faces.end() ? text : QString(text).replace(first->at, FaceCodes::LENGTH, "[表情]");
}

}  // namespace velmora
