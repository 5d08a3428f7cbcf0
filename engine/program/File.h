#pragma once
#include <filesystem>
#include <string>

namespace engine::File {

std::string Read(const std::filesystem::path& path);                        // throws when it can't
void Write(const std::filesystem::path& path, const std::string& content);  // for its owner; all or nothing; throws
std::string Hash(const std::string& content);                               // SHA-256 in hexadecimal digits

}  // namespace engine::File
