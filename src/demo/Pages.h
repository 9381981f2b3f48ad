/*
 * Declares the function that adds the parts page to a node.
 */
#pragma once

#include "platform/objects/Node.h"

namespace gems::demo {

void BuildPartsPage(Node& page);

}  // namespace gems::demo
