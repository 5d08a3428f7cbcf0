/*
 * Makes one Object at the first call and keeps handing it out.
 */
#include "engine/base/Object.h"

namespace engine {

Object& Process() {
    static Object process;
    return process;
}

}  // namespace engine
