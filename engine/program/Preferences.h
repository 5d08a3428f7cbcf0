#pragma once
#include <map>
#include <string>
#include <variant>

namespace engine {

// What the device remembers: whole numbers, numbers and texts by key, in one file of the persistent
// folder. What was set is on the disk by the end of the frame.
class Preferences {
public:
    using Value = std::variant<int, float, std::string>;

    template <class T>  // one of the three; the other kinds read as the default
    static T Get(const std::string& key, T otherwise) {
        const auto found = sValues.find(key);
        const T* value = found == sValues.end() ? nullptr : std::get_if<T>(&found->second);
        return value ? *value : otherwise;
    }
    static void Set(const std::string& key, Value value);
    static bool Has(const std::string& key) { return sValues.contains(key); }
    static void Remove(const std::string& key);
    static void Clear();

    static void Save();
    static void Load();  // forgets what is not saved

private:
    static inline std::map<std::string, Value> sValues;
    static inline bool sChanged = false;
};

}  // namespace engine
