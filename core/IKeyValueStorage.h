#pragma once
#include <string>

namespace VX {

// Whole numbers, numbers and texts by key. What isn't there, or is of another kind, reads as the default.
class IKeyValueStorage {
public:
    virtual int GetValue(const std::string& key, int defaultValue) = 0;
    virtual float GetValue(const std::string& key, float defaultValue) = 0;
    virtual std::string GetValue(const std::string& key, const std::string& defaultValue) = 0;
    virtual void SetValue(const std::string& key, int value, bool save) = 0;  // save: to the disk, now
    virtual void SetValue(const std::string& key, const std::string& value, bool save) = 0;
    virtual void SetValue(const std::string& key, float value, bool save) = 0;
    virtual void Save() = 0;
    virtual bool HasKey(const std::string& key) = 0;
    virtual void RemoveKey(const std::string& key) = 0;
    virtual void DeleteAll() = 0;

protected:
    ~IKeyValueStorage() = default;
};

}  // namespace VX
