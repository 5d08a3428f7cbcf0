#pragma once
#include <cstdint>
#include <deque>
#include <map>
#include <string>
#include <vector>

namespace engine {

// Which assets there are: for each key the file that it is in. tools/catalogue writes it.
class Catalogue {
public:
    struct File {
        std::string path;  // where it was when the catalogue was made: only for files that came with the program
        std::string kind;
        std::string hash;  // of its content, which is how it is known everywhere else
        int64_t size = 0;
        bool list = false;  // an object from name to asset
    };
    struct Entry {
        std::string name;
        const File* file = nullptr;
    };

    explicit Catalogue(std::string text);  // throws when it is none
    Catalogue(const Catalogue&) = delete;

    const Entry* Find(const std::string& key) const;
    const Entry* FindByEnd(const std::string& path) const;  // of its key, without extension
    const Entry* FindNamed(const std::string& kind, const std::string& name) const;
    const File* FindFile(const std::string& hash) const;
    std::vector<std::string> Keys() const;
    std::vector<std::string> Labelled(const std::string& label) const;  // keys
    const std::deque<File>& Files() const { return mFiles; }
    const std::string& Text() const { return mText; }

private:
    std::string mText;
    std::deque<File> mFiles;
    std::map<std::string, Entry> mEntries;
    std::map<std::pair<std::string, std::string>, const Entry*> mNamed;  // by kind and name
    std::map<std::string, const File*> mByHash;
    std::map<std::string, std::vector<std::string>> mLabels;
};

}  // namespace engine
