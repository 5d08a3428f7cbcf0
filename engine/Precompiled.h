// Read once for all files of the engine and of the layers that build on it alone.
#include <fmt/core.h>

#include <algorithm>
#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <nlohmann/json.hpp>
#include <sstream>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/program/Log.h"
#include "engine/scene/Node.h"
