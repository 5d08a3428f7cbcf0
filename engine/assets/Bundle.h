#pragma once
#include <map>
#include <memory>
#include <string>

namespace engine {

// Tables that a server sent: a JSON object from asset name to table.
class Bundle {
public:
    explicit Bundle(const std::string& content);  // throws when it is none, or beyond any sensible size

    template <class T>
    std::shared_ptr<const T> Load(const std::string& name) const {  // null when it isn't in there
        const auto found = mTexts.find(name);
        return found == mTexts.end() ? nullptr : std::make_shared<const T>(name, found->second);
    }

private:
    std::map<std::string, std::string> mTexts;
};

}  // namespace engine
