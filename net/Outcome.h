#pragma once

namespace VX {

// How a request ended, for whoever waits for its reply.
enum class Outcome { Fine, Refused, NoAnswer };

}  // namespace VX
