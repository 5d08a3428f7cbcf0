#include "sandbox/Web.h"

#include <nlohmann/json.hpp>

#include "data/Languages.h"
#include "data/SplitInts.h"
#include "engine/assets/Catalogue.h"
#include "engine/program/Application.h"
#include "engine/program/File.h"
#include "sandbox/Commands.h"

namespace VX::sandbox {
namespace {

std::string LastPart(const std::string& path) { return path.substr(path.rfind('/') + 1); }

// An order as the shop tells it, maybe again and again: "401,10001,1234567" is the offer, the player and its number.
WebReply Deliver(Game& game, const std::string& order) {
    const auto ids = SplitInts(order, ',');
    if (ids.size() != 3) throw std::runtime_error("no order: " + order);
    if (ids[1] != game.Id()) return {503, "another character plays\n"};  // maybe one whose file can't be read just now
    if (game.memory.delivered.contains(ids[2])) return {};
    game.Paid(ids[0]);
    game.memory.delivered.insert(ids[2]);
    return {};
}

}  // namespace

Web::Web(std::filesystem::path content, std::string gameAddress)
    : mContent(content.empty() ? engine::Application::DataPath() : std::move(content)),
      mGameAddress(std::move(gameAddress)) {}

WebReply Web::Answer(Game& game, const WebRequest& request) const {
    if (request.method == "POST") return Post(game, request);
    if (request.method != "GET") return {405, ""};
    const std::string name = LastPart(request.path);
    if (const auto file = game.files.find(name); file != game.files.end()) return {200, file->second};
    if (request.path == "/") return {200, request.from};  // as a public service tells who asks
    if (name.starts_with("serverlist_")) return {200, ServerList(game)};
    return Content(name);
}

WebReply Web::Post(Game& game, const WebRequest& request) const {
    try {
        game.Changed();
        if (request.path == "/paid") return Deliver(game, request.body);
        if (request.path != "/command") return {404, ""};
        Command(game, request.body);
        return {};
    } catch (const std::exception& failure) {
        return {400, failure.what() + std::string("\n")};
    }
}

std::string Web::ServerList(const Game& game) const {
    const auto& list = game.serverList;
    nlohmann::json notice;
    for (const auto& language : kLanguages) notice[language.notice] = list.notice;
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

// The name comes from outside: a file right in the folder or, by its hash, one of those that came with the program, as
// another checkout's client may lack it.
WebReply Web::Content(const std::string& name) const {
    const bool harmless = std::ranges::all_of(name, [](unsigned char c) { return std::isalnum(c) || c == '.'; });
    const auto isThere = [this](const std::string& path) {
        std::error_code none;
        return std::filesystem::is_regular_file(mContent / path, none);
    };
    if (harmless && isThere(name)) return {200, engine::File::Read(mContent / name)};
    if (!isThere("catalogue.json")) return {404, ""};
    const engine::Catalogue catalogue(engine::File::Read(mContent / "catalogue.json"));
    const auto* file = catalogue.FindFile(name);
    return file && isThere(file->path) ? WebReply{200, engine::File::Read(mContent / file->path)} : WebReply{404, ""};
}

}  // namespace VX::sandbox
