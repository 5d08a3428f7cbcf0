/*
 * Finds asset files by their hash in the catalogue of the opened folder, which is the program's
 * data folder unless Open has named another.
 */
#include "engine/Content.h"

#include <memory>
#include <stdexcept>

#include "engine/Application.h"
#include "engine/File.h"

namespace engine {
namespace {

std::filesystem::path folder;
std::shared_ptr<const Catalogue> builtIn;

}  // namespace

void Content::Open(const std::filesystem::path& from) {
    // Comes before the folder is set: if it throws, the old catalogue and folder still belong
    // together.
    builtIn = std::make_shared<const Catalogue>(File::Read(from / "catalogue.json"));
    folder = from;
}

const Catalogue& Content::BuiltIn() {
    if (!builtIn) Open(Application::DataPath());
    return *builtIn;
}

const Catalogue& Content::InUse() { return BuiltIn(); }

std::string Content::Read(const Catalogue::File& file) {
    // BuiltIn() also sets the folder on first use, so it has to be called before the path is put
    // together.
    if (const auto* own = BuiltIn().FindFile(file.hash)) return File::Read(folder / own->path);
    throw std::runtime_error("not downloaded");
}

}  // namespace engine
