#pragma once
#include <cstdint>
#include <string>

namespace VX {

// Preferences that can't be read on the device's disk: the names of the keys are hashed and the values
// encrypted. A damaged entry is logged and reads as the default.
class PlayerPrefsEncrypt {
public:
    static void CheckSettings();  // throws a text for the user when key or vector can't serve

    static std::string GetString(const std::string& key, const std::string& defaultValue);
    static int GetInt(const std::string& key, int defaultValue);
    static bool GetBool(const std::string& key, bool defaultValue);
    static float GetFloat(const std::string& key, float defaultValue);
    static int64_t GetLong(const std::string& key, int64_t defaultValue);
    static uint32_t GetUInt(const std::string& key, uint32_t defaultValue);
    static uint64_t GetULong(const std::string& key, uint64_t defaultValue);

    static void SetString(const std::string& key, const std::string& val);
    static void SetInt(const std::string& key, int val);
    static void SetBool(const std::string& key, bool val);
    static void SetFloat(const std::string& key, float val);
    static void SetLong(const std::string& key, int64_t val);
    static void SetUInt(const std::string& key, uint32_t val);
    static void SetULong(const std::string& key, uint64_t val);

    static bool HasKey(const std::string& key);
    static void DeleteKey(const std::string& key);
    static void DeleteAll();  // of the whole store
    static void Save();

    static std::string GetHash(const std::string& key);
    static std::string Encrypt(const std::string& rawString);
    static std::string Decrypt(const std::string& encString);  // throws when it is damaged
};

}  // namespace VX
