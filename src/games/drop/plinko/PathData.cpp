/*
 * Reads and writes a point as a JSON object with the fields x and y.
 */
#include "games/drop/plinko/PathData.h"

#include "platform/data/Records.h"

namespace gems {

void JsonForm<Vec2>::Read(const Json& from, Vec2& into, const JsonPlace& place) {
  FieldReader fields(from, place);
  fields("x", into.x);
  fields("y", into.y);
}

Json JsonForm<Vec2>::Write(Vec2 point) { return Json::Object{{"x", point.x}, {"y", point.y}}; }

}  // namespace gems
