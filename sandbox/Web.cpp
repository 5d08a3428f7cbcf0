#include "sandbox/Web.h"

#include <nlohmann/json.hpp>

#include "engine/Application.h"
#include "engine/File.h"

namespace VX::sandbox {
namespace {

const std::string kContentRoot = "/assetshot/";

std::string LastPart(const std::string& path) { return path.substr(path.rfind('/') + 1); }

}  // namespace

Web::Web(std::filesystem::path content, std::string gameAddress)
    : mContent(content.empty() ? engine::Application::DataPath() : std::move(content)),
      mGameAddress(std::move(gameAddress)) {}

WebReply Web::Answer(Game& game, const WebRequest& request) const {
    const std::string name = LastPart(request.path);
    if (request.method != "GET") return {405, ""};
    if (request.path == "/") return {200, request.from};  // as a public service tells who asks
    if (name.starts_with("serverlist_")) return {200, ServerList(game)};
    if (request.path.starts_with(kContentRoot)) return Content(name);
    return {404, ""};
}

std::string Web::ServerList(const Game& game) const {
    const auto& list = game.serverList;
    nlohmann::json notice;
    for (const char* language : {"cn", "tc", "de", "fr", "es", "en"}) notice[language] = list.notice;
    return nlohmann::json{{"version", list.version},
                          {"serverState", list.maintenance ? 1 : 0},
                          {"notice", notice},
                          {"serverUrl", mGameAddress},
                          {"serverPreUrl", mGameAddress},
                          {"ips", list.allowed},
                          {"newPackagePath", list.package},
                          {"resUrl", ""}}
        .dump(2);
}

// The name comes from outside: a file right in the folder, or nothing.
WebReply Web::Content(const std::string& name) const {
    const bool harmless = std::ranges::all_of(name, [](unsigned char c) { return std::isalnum(c) || c == '.'; });
    if (!harmless || !std::filesystem::is_regular_file(mContent / name)) return {404, ""};
    return {200, engine::File::Read(mContent / name)};
}

}  // namespace VX::sandbox
