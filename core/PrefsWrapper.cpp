/*
 * Reads preferences with overrides first and the store second, while writes, removals and HasKey
 * concern the store alone. A value set under an overridden key therefore shows only once the
 * override is gone. The rest keeps the time of the last flush and a mark for critical sections,
 * which a timer routine lowers.
 */
#include "core/PrefsWrapper.h"

#include <charconv>

#include "engine/program/Preferences.h"

namespace VX {

using engine::Preferences;

namespace {

template <class Number>
Number Read(const std::string* overrided, const std::string& key, Number defaultValue) {
    if (overrided) {
        Number value;
        const char* end = overrided->data() + overrided->size();
        const auto [parsed, failure] = std::from_chars(overrided->data(), end, value);
        // An override counts only if all of it is a number of this kind. "1.5" asked for as an int
        // stops at the point, so the stored value is read instead.
        if (failure == std::errc() && parsed == end) return value;
    }
    return Preferences::Get(key, defaultValue);
}

template <class T>
void Write(const std::string& key, const T& value, bool save) {
    Preferences::Set(key, value);
    if (save) Preferences::Save();
}

}  // namespace

const std::string* PrefsWrapper::Get(const std::string& key) const {
    const auto found = OverridedValues.find(key);
    return found == OverridedValues.end() ? nullptr : &found->second;
}

int PrefsWrapper::GetValue(const std::string& key, int defaultValue) { return Read(Get(key), key, defaultValue); }
float PrefsWrapper::GetValue(const std::string& key, float defaultValue) { return Read(Get(key), key, defaultValue); }
std::string PrefsWrapper::GetValue(const std::string& key, const std::string& defaultValue) {
    const std::string* overrided = Get(key);
    // Any override serves as a string, even an empty one.
    return overrided ? *overrided : Preferences::Get(key, defaultValue);
}

void PrefsWrapper::SetValue(const std::string& key, int value, bool save) { Write(key, value, save); }
void PrefsWrapper::SetValue(const std::string& key, const std::string& value, bool save) { Write(key, value, save); }
void PrefsWrapper::SetValue(const std::string& key, float value, bool save) { Write(key, value, save); }
void PrefsWrapper::Save() { Preferences::Save(); }
bool PrefsWrapper::HasKey(const std::string& key) { return Preferences::Has(key); }
void PrefsWrapper::RemoveKey(const std::string& key) { Preferences::Remove(key); }
void PrefsWrapper::DeleteAll() { Preferences::Clear(); }

// Only this records the time; a plain Save, or a write with save set, leaves CanSave unchanged.
void PrefsWrapper::Flush() {
    Save();
    lastSaveTime = engine::Time::now;
}
// After a flush at second 10 this is false at 12 and true from 13 on. It only informs: no save
// here asks it.
bool PrefsWrapper::CanSave() const { return engine::Time::now - lastSaveTime >= SecondsBetweenSaves; }

void PrefsWrapper::StartCriticalSection() {
    // The old timer must go first. Otherwise a section started at second 0 and again at 8 would
    // lose its mark at 10 instead of 18.
    StopCachedTimeout();
    CriticalSection = true;
    criticalSectionTimeout = StartRoutine(StopAfter(CriticalSectionTimeoutTime));
}
void PrefsWrapper::StopCriticalSection() {
    CriticalSection = false;
    StopCachedTimeout();
}
void PrefsWrapper::TimedCriticalSection(float seconds) {
    CriticalSection = true;
    // The handle isn't kept, so StopCachedTimeout can't reach this timer.
    StartRoutine(StopAfter(seconds));
}
void PrefsWrapper::StopCachedTimeout() { criticalSectionTimeout.Stop(); }

engine::Routine PrefsWrapper::StopAfter(float seconds) {
    co_await engine::Seconds(seconds);
    StopCriticalSection();
}

}  // namespace VX
