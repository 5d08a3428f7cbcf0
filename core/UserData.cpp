/*
 * Puts the application's key prefix and a null check between callers and the key-value store.
 * Calls reach the store through Storage, which asks for the instance first; Awake picks
 * PrefsWrapper, and Init puts another store in its place. Without a store, reads give the default
 * and writes do nothing.
 */
#include "core/UserData.h"

#include "core/PrefsWrapper.h"

namespace VX {

void UserData::Awake() { prefs = PrefsWrapper::Instance(); }

void UserData::Init(engine::Ref<IKeyValueStorage> keyValueStorage) {
    // Comes first so that Awake has run by then and doesn't put PrefsWrapper back over the given
    // storage.
    Instance();
    prefs = std::move(keyValueStorage);
}

IKeyValueStorage* UserData::Storage() {
    Instance();  // null, as the storage, once the application has quit
    return prefs.Get();
}

template <class T>
T UserData::Get(const std::string& key, const T& defaultValue) {
    IKeyValueStorage* storage = Storage();
    return storage ? storage->GetValue(GetPlayerPrefsKeyAppParam(key), defaultValue) : defaultValue;
}
template <class T>
void UserData::Set(const std::string& key, const T& value, bool save) {
    IKeyValueStorage* storage = Storage();
    if (!storage) return;
    // The store is told not to save here; the one Save below does that when asked.
    storage->SetValue(GetPlayerPrefsKeyAppParam(key), value, false);
    if (save) storage->Save();
}

int UserData::GetValueInt(const std::string& key, int defaultValue) { return Get(key, defaultValue); }
float UserData::GetValueFloat(const std::string& key, float defaultValue) { return Get(key, defaultValue); }
std::string UserData::GetValueStr(const std::string& key, const std::string& defaultValue) {
    return Get(key, defaultValue);
}
// Bools are kept as ints: a default of true is passed as 1, and any value but 0 reads as true.
bool UserData::GetValueBool(const std::string& key, bool defaultValue) { return Get(key, int(defaultValue)) != 0; }

void UserData::SetValue(const std::string& key, const std::string& value, bool save) { Set(key, value, save); }
void UserData::SetValue(const std::string& key, int value, bool save) { Set(key, value, save); }
void UserData::SetValue(const std::string& key, float value, bool save) { Set(key, value, save); }

void UserData::Save() {
    if (IKeyValueStorage* storage = Storage()) storage->Save();
}
bool UserData::HasKey(const std::string& key) {
    IKeyValueStorage* storage = Storage();
    return storage && storage->HasKey(GetPlayerPrefsKeyAppParam(key));
}
void UserData::RemoveKey(const std::string& key) {
    if (IKeyValueStorage* storage = Storage()) storage->RemoveKey(GetPlayerPrefsKeyAppParam(key));
}
void UserData::DeleteAll() {
    if (IKeyValueStorage* storage = Storage()) storage->DeleteAll();
}

void UserData::SetUserAnalyticValue(const std::string& key, const std::string& value, bool save) {
    // Both prefixes end up on the key, as SetValue adds its own: "level" is stored as
    // "M:App:M:UserAnalytic:level". The getter has to go the same way to find it.
    SetValue(GetPlayerPrefsKeyUserAnalyticParam(key), value, save);
}
std::string UserData::GetUserAnalyticValue(const std::string& key, const std::string& defaultValue) {
    return GetValueStr(GetPlayerPrefsKeyUserAnalyticParam(key), defaultValue);
}

}  // namespace VX
