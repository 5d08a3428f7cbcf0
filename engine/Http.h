#pragma once
#include "engine/Pending.h"

namespace engine {

class Http {
public:
    struct Answer {
        int status = 0;
        std::string body;
        std::string Text() const { return status < 400 ? body : ""; }  // what was asked for, or nothing
    };
    // Asks an http or https address, whose certificate is checked. It fails when no whole answer has come
    // after `seconds` of real time; redirections are answers like any other.
    static Pending<Answer> Get(const std::string& address, double seconds);
    static Pending<Answer> Post(const std::string& address, const std::string& body, double seconds);
};

}  // namespace engine
