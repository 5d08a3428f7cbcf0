#pragma once
#include <map>

#include "core/IKeyValueStorage.h"
#include "core/MonoSingleton.h"

namespace VX {

// The device's preferences, some of whose values can be overridden while the program runs.
class PrefsWrapper final : public MonoSingleton<PrefsWrapper>, public IKeyValueStorage {
public:
    using MonoSingleton::MonoSingleton;

    std::map<std::string, std::string> OverridedValues;    // read instead of what is stored, if they are of its kind
    const std::string* Get(const std::string& key) const;  // of those; null: not overridden

    int GetValue(const std::string& key, int defaultValue) override;
    float GetValue(const std::string& key, float defaultValue) override;
    std::string GetValue(const std::string& key, const std::string& defaultValue) override;
    void SetValue(const std::string& key, int value, bool save) override;
    void SetValue(const std::string& key, const std::string& value, bool save) override;
    void SetValue(const std::string& key, float value, bool save) override;
    void Save() override;
    bool HasKey(const std::string& key) override;
    void RemoveKey(const std::string& key) override;
    void DeleteAll() override;

    static constexpr float SecondsBetweenSaves = 3;
    void Flush();
    bool CanSave() const;  // the last flush is some seconds ago

    // A mark that callers raise around sensitive work, and that drops by itself.
    static constexpr float CriticalSectionTimeoutTime = 10;
    bool CriticalSection = false;
    void StartCriticalSection();
    void StopCriticalSection();
    void TimedCriticalSection(float seconds);
    void StopCachedTimeout();

private:
    engine::Routine StopAfter(float seconds);

    engine::RoutineHandle criticalSectionTimeout;
    double lastSaveTime = 0;
};

}  // namespace VX
