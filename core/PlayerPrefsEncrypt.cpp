/*
 * Stores preferences under hashed keys with encrypted values. Typed setters turn their value into
 * text and go through SetString, which pads, encrypts and encodes it in base64; getters take the
 * same way back through GetString. Key and vector come from the settings at each encryption or
 * decryption, so a change of either makes older entries unreadable. Changes reach the store at
 * once, while Save is a separate call.
 */
#include "core/PlayerPrefsEncrypt.h"

#include <fmt/core.h>
#include <openssl/evp.h>

#include <charconv>
#include <memory>
#include <optional>
#include <stdexcept>

#include "engine/base/Utf8.h"
#include "engine/program/Log.h"
#include "engine/program/Preferences.h"
#include "engine/program/Settings.h"

namespace VX {

using engine::Preferences;

namespace {

// The block size of AES in bytes, which is also the length of the vector in CBC mode.
constexpr size_t kBlock = 16;

const unsigned char* Bytes(const std::string& text) { return reinterpret_cast<const unsigned char*>(text.data()); }
unsigned char* Bytes(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }

std::string ToBase64(const std::string& bytes) {
    // Three bytes become four characters, and EVP_EncodeBlock adds a closing zero: 16 bytes need
    // 24 characters and 1 more. The resize below drops that zero.
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');
    text.resize(size_t(EVP_EncodeBlock(Bytes(text), Bytes(bytes), int(bytes.size()))));
    return text;
}

std::optional<std::string> FromBase64(const std::string& text) {
    std::string bytes(text.size() / 4 * 3 + 3, '\0');
    const int length = EVP_DecodeBlock(Bytes(bytes), Bytes(text), int(text.size()));
    if (length < 0) return std::nullopt;
    // EVP_DecodeBlock counts the bytes that "=" stands for as if they were data. 24 characters
    // ending in "==" report 18 bytes, of which 16 are real; without this cut the block check in
    // Decrypt would fail.
    const size_t padding = text.ends_with("==") ? 2 : text.ends_with("=") ? 1 : 0;
    bytes.resize(size_t(length) - padding);
    return bytes;
}

struct Secret {
    std::string key, vector;
};

Secret ReadSecret() {
    const auto key = engine::Settings::Get<std::string>("preferencesKey");
    const auto vector = FromBase64(engine::Settings::Get<std::string>("preferencesVector"));
    // The characters serve directly as the 256-bit key. OpenSSL gets bare pointers and reads 32
    // and 16 bytes from them without knowing the lengths, so both sizes must be checked here.
    if (key.size() != 32) throw std::invalid_argument("preferencesKey needs 32 characters");
    if (!vector || vector->size() != kBlock) throw std::invalid_argument("preferencesVector needs 16 bytes in base64");
    return {key, *vector};
}

// Input must be whole blocks, which Encrypt reaches by padding and Decrypt by its size check.
// Output is then as long as the input.
std::string Cipher(const std::string& input, bool encrypt) {
    const Secret secret = ReadSecret();
    const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(EVP_CIPHER_CTX_new(),
                                                                                  &EVP_CIPHER_CTX_free);
    std::string output(input.size() + kBlock, '\0');
    int length = 0;
    EVP_CipherInit_ex(context.get(), EVP_aes_256_cbc(), nullptr, Bytes(secret.key), Bytes(secret.vector), encrypt);
    // Must follow the init, which sets up the context. With padding off, the update hands out
    // every block at once, so no final call is needed; with it on, decryption would hold back the
    // last block.
    EVP_CIPHER_CTX_set_padding(context.get(), 0);
    EVP_CipherUpdate(context.get(), Bytes(output), &length, Bytes(input), int(input.size()));
    output.resize(size_t(length));
    return output;
}

// Decrypting with a wrong key gives bytes that are hardly ever valid UTF-8, so a replacement
// character is taken as the sign of damage.
bool IsText(std::string_view bytes) {
    while (!bytes.empty())
        if (engine::TakeCharacter(bytes) == 0xFFFD) return false;
    return true;
}

template <class T>
std::string ToText(T value) {
    if constexpr (std::is_same_v<T, bool>) return value ? "True" : "False";
    // Floats get the shortest digits that read back as the same value.
    return fmt::format("{}", value);
}

template <class T>
T Read(const std::string& key, T defaultValue) {
    // The default travels as text too, so a missing or damaged entry is parsed like a stored one.
    const std::string text = PlayerPrefsEncrypt::GetString(key, ToText(defaultValue));
    if constexpr (std::is_same_v<T, bool>) {
        return text == "True";
    } else {
        T value{};
        const auto parsed = std::from_chars(text.data(), text.data() + text.size(), value);
        // Readable text that isn't wholly a number gives zero, not the default: "12x" reads as 0.
        // So does a number too large for T, because from_chars then leaves value as it was.
        return parsed.ptr == text.data() + text.size() ? value : T();
    }
}

}  // namespace

// Reads the secret only for its checks and drops it.
void PlayerPrefsEncrypt::CheckSettings() { ReadSecret(); }

std::string PlayerPrefsEncrypt::GetString(const std::string& key, const std::string& defaultValue) {
    const std::string text = Preferences::Get(GetHash(key), defaultValue);
    // An answer equal to the default counts as no entry. It is plain text, which Decrypt would
    // refuse.
    if (text == defaultValue) return defaultValue;
    try {
        return Decrypt(text);
    } catch (const std::exception& failure) {
        engine::Log::Exception("preference " + key, failure);
        return defaultValue;
    }
}
int PlayerPrefsEncrypt::GetInt(const std::string& key, int defaultValue) { return Read(key, defaultValue); }
bool PlayerPrefsEncrypt::GetBool(const std::string& key, bool defaultValue) { return Read(key, defaultValue); }
float PlayerPrefsEncrypt::GetFloat(const std::string& key, float defaultValue) { return Read(key, defaultValue); }
int64_t PlayerPrefsEncrypt::GetLong(const std::string& key, int64_t defaultValue) { return Read(key, defaultValue); }
uint32_t PlayerPrefsEncrypt::GetUInt(const std::string& key, uint32_t defaultValue) { return Read(key, defaultValue); }
uint64_t PlayerPrefsEncrypt::GetULong(const std::string& key, uint64_t defaultValue) { return Read(key, defaultValue); }

void PlayerPrefsEncrypt::SetString(const std::string& key, const std::string& val) {
    Preferences::Set(GetHash(key), Encrypt(val));
}
void PlayerPrefsEncrypt::SetInt(const std::string& key, int val) { SetString(key, ToText(val)); }
void PlayerPrefsEncrypt::SetBool(const std::string& key, bool val) { SetString(key, ToText(val)); }
void PlayerPrefsEncrypt::SetFloat(const std::string& key, float val) { SetString(key, ToText(val)); }
void PlayerPrefsEncrypt::SetLong(const std::string& key, int64_t val) { SetString(key, ToText(val)); }
void PlayerPrefsEncrypt::SetUInt(const std::string& key, uint32_t val) { SetString(key, ToText(val)); }
void PlayerPrefsEncrypt::SetULong(const std::string& key, uint64_t val) { SetString(key, ToText(val)); }

bool PlayerPrefsEncrypt::HasKey(const std::string& key) { return Preferences::Has(GetHash(key)); }
void PlayerPrefsEncrypt::DeleteKey(const std::string& key) { Preferences::Remove(GetHash(key)); }
void PlayerPrefsEncrypt::DeleteAll() { Preferences::Clear(); }
void PlayerPrefsEncrypt::Save() { Preferences::Save(); }

std::string PlayerPrefsEncrypt::GetHash(const std::string& key) {
    unsigned char digest[16];
    EVP_Digest(key.data(), key.size(), digest, nullptr, EVP_md5(), nullptr);
    std::string digits;
    // Two digits for each byte keep leading zeros, so 10 becomes "0a" and a name has 32 digits.
    // Entries are found by this name, so another hash or format would lose the stored ones.
    for (const unsigned char byte : digest) digits += fmt::format("{:02x}", byte);
    return digits;
}

std::string PlayerPrefsEncrypt::Encrypt(const std::string& rawString) {
    std::string padded = rawString;
    // Rounds up to whole blocks and fills with zeros: 5 bytes become 16, 16 stay 16, and an empty
    // text stays empty.
    padded.resize((rawString.size() + kBlock - 1) / kBlock * kBlock);
    return ToBase64(Cipher(padded, true));
}

std::string PlayerPrefsEncrypt::Decrypt(const std::string& encString) {
    const auto bytes = FromBase64(encString);
    if (!bytes || bytes->size() % kBlock != 0) throw std::invalid_argument("not an encrypted text");
    std::string text = Cipher(*bytes, false);
    // Removes the zeros that Encrypt added. If there is nothing but zeros, the search gives npos,
    // and npos + 1 is 0, so the whole text goes.
    text.erase(text.find_last_not_of('\0') + 1);
    if (!IsText(text)) throw std::invalid_argument("damaged, or encrypted with another key");
    return text;
}

}  // namespace VX
