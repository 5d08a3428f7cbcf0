// Read once for all files that know the server's messages. The tables and the player's model change too often for it.
#include <fmt/core.h>

#include <algorithm>
#include <functional>
#include <map>
#include <memory>
#include <sstream>
#include <string>
#include <unordered_map>
#include <vector>

#include "core/DataTable.h"
#include "engine/motion/Animation.h"
#include "engine/motion/Animator.h"
#include "engine/program/Log.h"
#include "engine/scene/Bound.h"
#include "engine/scene/Node.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Text.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"
