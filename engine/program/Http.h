#pragma once
#include <functional>

#include "engine/scene/Pending.h"

namespace engine {

class Http {
public:
    struct Answer {
        int status = 0;
        std::string body;
        std::string Text() const { return status < 400 ? body : ""; }  // what was asked for, or nothing
    };
    // Asks an http or https address, whose certificate is checked. It fails when no whole answer has come after
    // `seconds` of real time; a download, when nothing more of it has. What has moved is got from where it is now.
    static Pending<Answer> Get(const std::string& address, double seconds);
    static Pending<Answer> Download(const std::string& address, double seconds);
    static Pending<Answer> Post(const std::string& address, const std::string& body, double seconds);

    // Answers at once in the place of the network
    static inline std::function<Answer(const std::string& verb, const std::string& address, const std::string& body)>
        ask;
};

}  // namespace engine
