#include "engine/program/File.h"

#include <fmt/core.h>
#include <openssl/sha.h>
#include <unistd.h>

#include <cstdio>
#include <fstream>
#include <sstream>
#include <stdexcept>

namespace engine::File {

std::string Read(const std::filesystem::path& path) {
    std::ifstream file(path, std::ios::binary);
    std::ostringstream content;
    if (!file || (file.peek() != std::ifstream::traits_type::eof() && !(content << file.rdbuf())))
        throw std::runtime_error("can't read " + path.string());
    return content.str();
}

// The new content replaces the old in one step once the disk has it, so neither a full disk, a crash nor a loss of
// power leaves half a file.
void Write(const std::filesystem::path& path, const std::string& content) {
    if (path.has_parent_path()) std::filesystem::create_directories(path.parent_path());
    const std::filesystem::path fresh = path.string() + ".new";
    std::FILE* file = std::fopen(fresh.c_str(), "wb");
    const bool isKept = file && std::fwrite(content.data(), 1, content.size(), file) == content.size() &&
                        std::fflush(file) == 0 && fsync(fileno(file)) == 0;
    if (file) std::fclose(file);
    if (!isKept) throw std::runtime_error("can't write " + path.string());
    std::filesystem::rename(fresh, path);
}

std::string Hash(const std::string& content) {
    unsigned char digest[SHA256_DIGEST_LENGTH];
    SHA256(reinterpret_cast<const unsigned char*>(content.data()), content.size(), digest);
    std::string digits;
    for (unsigned char byte : digest) digits += fmt::format("{:02x}", byte);
    return digits;
}

}  // namespace engine::File
