#pragma once
#include <filesystem>
#include <functional>

#include "engine/assets/Catalogue.h"
#include "engine/scene/Layout.h"
#include "engine/scene/Pending.h"

namespace engine {

// The files that assets are in: those that came with the program, and newer ones from a server. The
// server's lie in a folder or at a web address as tools/catalogue writes them, each named by its hash, and
// so they are kept in the persistent folder. Each start begins with the program's own, so that no content,
// however it came out, keeps a player from what mends it.
class Content {
public:
    static const Catalogue& BuiltIn();
    static const Catalogue& InUse();
    static bool IsNewer();  // what is in use came from a server, and may be made for a newer program
    static const Catalogue::File* Find(const std::string& hash);  // in use, or of the start, which may still show it
    static std::string Read(const Catalogue::File& file);         // throws when it isn't there or is damaged
    static std::string ReadText(const Catalogue::File& file);     // JSON, likewise when it is nested too deep
    static std::function<std::string()> Reader(const Catalogue::File& file);  // which does that on any thread
    static const Layout& ReadOnce(const Catalogue::File& file);               // as JSON: what many screens are made of
    static void ReadLists();  // of pictures and the like, else a frame would that first names some
    static void Open(const std::filesystem::path& folder);  // other than the one that came with the program

    // Bringing it up to date, step by step. Until the last one all stays as it is.
    static Pending<bool> CheckForUpdate(const std::string& root);  // whether there is other content than in use
    static const Catalogue& Newest();  // the server's, without an answer what it brought last, or what is in use
    static int64_t DownloadSize(const std::vector<std::string>& keys);
    // After the last try the content before serves, as it does at once when the server's is damaged.
    static Pending<bool> Download(const std::vector<std::string>& keys, bool isLastTry = false);
    // Takes it into use, unless `tryOut` throws, which sees it as if it were. Then the last that did serves, or the
    // program's own. False: not all of it is here.
    static bool Update(const std::function<void()>& tryOut);
    static void ClearDownloads();
};

}  // namespace engine
