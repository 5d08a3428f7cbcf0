#include "engine/program/File.h"

#include <fmt/core.h>
#include <openssl/sha.h>
#include <unistd.h>

#include <cerrno>
#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <stdexcept>
#include <system_error>

namespace engine::File {

std::string Read(const std::filesystem::path& path) {
    std::ifstream file(path, std::ios::binary);
    std::string content(file ? std::filesystem::file_size(path) : 0, '\0');
    if (!file.read(content.data(), std::streamsize(content.size())))
        throw std::runtime_error("can't read " + path.string());
    return content;
}

// The new content replaces the old in one step once the disk has it, so neither a full disk, a crash nor a loss of
// power leaves half a file.
void Write(const std::filesystem::path& path, const std::string& content) {
    if (path.has_parent_path()) std::filesystem::create_directories(path.parent_path());
    std::string fresh = path.string() + ".XXXXXX";  // another one for each program that writes there
    const int id = mkstemp(fresh.data());
    std::FILE* file = id < 0 ? nullptr : fdopen(id, "wb");
    const bool isKept = file && std::fwrite(content.data(), 1, content.size(), file) == content.size() &&
                        std::fflush(file) == 0 && fsync(id) == 0 && std::rename(fresh.c_str(), path.c_str()) == 0;
    const int reason = errno;
    if (file) std::fclose(file);
    if (isKept) return;
    if (file) std::remove(fresh.c_str());
    throw std::system_error(reason, std::generic_category(), "can't write " + path.string());
}

std::string Hash(const std::string& content) {
    unsigned char digest[SHA256_DIGEST_LENGTH];
    SHA256(reinterpret_cast<const unsigned char*>(content.data()), content.size(), digest);
    std::string digits;
    for (unsigned char byte : digest) digits += fmt::format("{:02x}", byte);
    return digits;
}

}  // namespace engine::File
