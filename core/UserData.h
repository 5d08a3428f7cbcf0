/*
 * Static access to a key-value store, for int, float, string and bool values and for a separate
 * group of user analytic strings. The functions share one storage reference, which is set on
 * waking or by Init. Typed reads and writes go through the private Get and Set templates, the rest
 * straight through Storage.
 */
#pragma once
#include "core/IKeyValueStorage.h"
#include "core/MonoSingleton.h"

namespace VX {

// What the game remembers on the device. Its keys are stored as "M:App:" and the key.
class UserData : public MonoSingleton<UserData> {
public:
    using MonoSingleton::MonoSingleton;
    void Awake() override;
    static void Init(engine::Ref<IKeyValueStorage> keyValueStorage);  // in place of the device's preferences

    static int GetValueInt(const std::string& key, int defaultValue);
    static float GetValueFloat(const std::string& key, float defaultValue);
    static std::string GetValueStr(const std::string& key, const std::string& defaultValue);
    static bool GetValueBool(const std::string& key, bool defaultValue);
    static void SetValue(const std::string& key, const std::string& value, bool save = false);  // save: now
    // A bool lands here, as its promotion to int beats the conversion to float.
    static void SetValue(const std::string& key, int value, bool save = false);                 // or a bool
    static void SetValue(const std::string& key, float value, bool save = false);
    static void Save();
    // Keys are given without the prefix, here and in RemoveKey.
    static bool HasKey(const std::string& key);
    static void RemoveKey(const std::string& key);
    static void DeleteAll();  // of the whole store

    static void SetUserAnalyticValue(const std::string& key, const std::string& value, bool save = false);
    static std::string GetUserAnalyticValue(const std::string& key, const std::string& defaultValue);

    static std::string GetPlayerPrefsKeyAppParam(const std::string& key) { return "M:App:" + key; }
    static std::string GetPlayerPrefsKeyUserAnalyticParam(const std::string& key) { return "M:UserAnalytic:" + key; }

private:
    // Null when there is no store to use, so callers test it first.
    static IKeyValueStorage* Storage();
    template <class T>
    static T Get(const std::string& key, const T& defaultValue);
    template <class T>
    static void Set(const std::string& key, const T& value, bool save);

    static inline engine::Ref<IKeyValueStorage> prefs;
};

}  // namespace VX
