/*
 * Decides which catalogue of assets serves, and reads, downloads and checks the files that it
 * names. CheckForUpdate sets `offered`, Download fetches those of its files that aren't on the
 * disk, and Update checks and tries it out before it becomes `inUse`. Content that fails there
 * goes to `refused`, and the kept content or what is in use takes over. The catalogues are shared
 * by all functions here without a lock.
 */
#include "engine/assets/Content.h"

#include <map>
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "engine/program/Application.h"
#include "engine/program/File.h"
#include "engine/program/Http.h"
#include "engine/program/Json.h"
#include "engine/program/Log.h"
#include "engine/scene/Scene.h"

namespace engine {
namespace {

constexpr double kPatience = 30;  // seconds without anything new of a file
constexpr size_t kAtOnce = 6;

std::filesystem::path folder;
// `inUse` is the very object of `builtIn` while nothing newer serves, and several places compare
// the pointers to learn that. `offered` is null unless a check found something other than what is
// in use.
std::shared_ptr<const Catalogue> builtIn, inUse, offered;
std::shared_ptr<const Catalogue> refused;  // isn't offered again before the next start
std::string server;

std::filesystem::path Downloads() { return Application::persistentPath / "content"; }

// Newer content belongs to the program that it was made for: after an update of that, it is no longer newer.
std::filesystem::path KeptCatalogue() { return Downloads() / (File::Hash(builtIn->Text()) + ".json"); }

// Compares only the size, which is quick enough to ask for many files. The hash is checked when a
// file arrives and again when Reader's function reads it.
bool IsHere(const Catalogue::File& file) {
    if (builtIn->FindFile(file.hash)) return true;
    std::error_code missing;
    return int64_t(std::filesystem::file_size(Downloads() / file.hash, missing)) == file.size && !missing;
}

std::string NameOf(const Catalogue::File& file) { return file.hash + " (" + file.path + ")"; }

// A file isn't what its catalogue says. From a server that would come again and again.
struct Damaged : std::runtime_error {
    explicit Damaged(const Catalogue::File& file, const std::string& how = "damaged")
        : std::runtime_error(how + ": " + NameOf(file)) {}
};

void CheckContent(const Catalogue::File& file, const std::string& content) {
    // The size comes first, as it spares hashing a file that was cut short.
    if (int64_t(content.size()) != file.size || File::Hash(content) != file.hash) throw Damaged(file);
}

// Keyed by hash, so that a file holding many of the assets is counted and fetched once. Keys that
// the newest catalogue lacks are passed over. The files are copies, because a routine works on
// them over many frames, in which `offered` may be replaced.
std::vector<Catalogue::File> Missing(const std::vector<std::string>& keys) {
    std::map<std::string, Catalogue::File> missing;
    for (auto& key : keys)
        if (const auto* entry = Content::Newest().Find(key); entry && !IsHere(*entry->file))
            missing.emplace(entry->file->hash, *entry->file);
    std::vector<Catalogue::File> files;
    for (auto& [hash, file] : missing) files.push_back(file);
    return files;
}

Pending<Http::Answer> Fetch(const std::string& name) {
    // Whatever doesn't begin with "http" is taken for a folder. That one answers before this
    // returns, with 404 for a file that doesn't exist, so callers treat both alike.
    if (server.starts_with("http")) return Http::Download(server + "/" + name, kPatience);
    Pending<Http::Answer> answer;
    try {
        if (server.empty()) throw std::runtime_error("nobody has any");
        const std::filesystem::path file = std::filesystem::path(server) / name;
        answer.Succeed(std::filesystem::exists(file) ? Http::Answer{200, File::Read(file)} : Http::Answer{404, ""});
    } catch (const std::exception& failure) {
        answer.Fail(failure.what());
    }
    return answer;
}

// The text still belongs to the answer, so use it only while the answer is held.
const std::string& BodyOf(const Pending<Http::Answer>& answer, const std::string& name) {
    if (!answer.Succeeded()) throw std::runtime_error(answer.Error() + ": " + name);
    const auto& [status, body] = answer.Result();
    if (status != 200) throw std::runtime_error(fmt::format("status {}: {}", status, name));
    return body;
}

// Throws at the first file that is missing or damaged. Reading a damaged one also removes it from
// the disk, so that Missing lists it afterwards; Update relies on that.
void CheckWhole(const Catalogue& catalogue) {
    for (const Catalogue::File& file : catalogue.Files())
        if (!builtIn->FindFile(file.hash)) Content::Read(file);
}

// What can't be used stays on the disk, else each start would download it again.
void RemoveOldFiles() {
    if (Application::persistentPath.empty()) return;
    const std::filesystem::path catalogue = KeptCatalogue();
    std::error_code none;
    for (auto& each : std::filesystem::directory_iterator(Downloads(), none)) {
        const std::string name = each.path().filename();
        const auto isOf = [&name](const auto& content) { return content && content->FindFile(name); };
        // Stays: the kept catalogue, and files named by the catalogue in use, the program's own,
        // the offered or the refused one. Catalogues kept for another build of the program have
        // another name and go.
        if (each.path() != catalogue && !Content::Find(name) && !isOf(offered) && !isOf(refused))
            std::filesystem::remove(each.path());
    }
}

// For the next start without an answer from the server.
void Keep() {
    const std::filesystem::path catalogue = KeptCatalogue();
    if (std::filesystem::exists(catalogue) && File::Read(catalogue) == inUse->Text()) return;
    // Written before old files are removed: if the program ends in between, the kept catalogue
    // already names files that are all here. The other way round, the previous one could be left
    // without its files.
    File::Write(catalogue, inUse->Text());
    RemoveOldFiles();
}

void ForgetKept() {
    std::error_code ignored;
    std::filesystem::remove(KeptCatalogue(), ignored);
}

// What the last update brought.
std::shared_ptr<const Catalogue> KeptContent() {
    if (Application::persistentPath.empty() || !std::filesystem::exists(KeptCatalogue())) return nullptr;
    try {
        auto kept = std::make_shared<const Catalogue>(File::Read(KeptCatalogue()));
        // Kept content may be offered without any download after this, so all of it has to be
        // here.
        CheckWhole(*kept);
        return kept;
    } catch (const std::exception& failure) {
        Log::Exception("content", failure);
        ForgetKept();
        return nullptr;
    }
}

// Then what the last update brought serves, or the program's own.
void Refuse(const std::exception& failure) {
    // Needs `offered` to be set, which both callers see to.
    Log::Error("newer content isn't taken into use: {}", failure.what());
    refused = offered;
    // If newer content is already in use, it simply goes on. Only from the program's own is there
    // a step to the kept content.
    offered = inUse == builtIn ? KeptContent() : nullptr;
    // The kept catalogue may be the very one just refused. Without this, Update would try it again
    // and again.
    if (offered && offered->Text() == refused->Text()) ForgetKept(), offered = nullptr;
    Guarded("content", RemoveOldFiles);
}

// The catalogue with this hash, unless only the server has it.
std::shared_ptr<const Catalogue> Known(const std::string& hash) {
    for (const auto& each : {builtIn, inUse, refused})
        if (each && File::Hash(each->Text()) == hash) return each;
    // A kept catalogue found here needn't have all its files. Download fetches those that are
    // gone.
    if (Application::persistentPath.empty() || !std::filesystem::exists(KeptCatalogue())) return nullptr;
    const std::string kept = File::Read(KeptCatalogue());
    return File::Hash(kept) == hash ? std::make_shared<const Catalogue>(kept) : nullptr;
}

class ContentUpdater : public Component {
public:
    using Component::Component;

    static ContentUpdater& Instance() {
        static Ref<ContentUpdater> updater;
        if (!updater) updater = &Scene::Kept().AddChild("ContentUpdater").Add<ContentUpdater>();
        return *updater;
    }

    // Mostly nothing is new, which the hash tells in a few bytes. A site may lack it.
    Routine Check(Pending<bool> check) {
        std::shared_ptr<const Catalogue> found;
        try {
            const auto hash = Fetch("catalogue.hash");
            co_await hash.Wait();
            if (!hash.Succeeded()) throw std::runtime_error(hash.Error());
            // The status isn't looked at: the text of an error page matches no known hash, and so
            // the whole catalogue is fetched.
            found = Known(hash.Result().body);
            if (!found) {
                const auto answer = Fetch("catalogue.json");
                co_await answer.Wait();
                found = std::make_shared<const Catalogue>(BodyOf(answer, "catalogue.json"));
            }
            // The server is back at what came with the program, so nothing kept is needed at the
            // next start.
            if (found->Text() == builtIn->Text()) ForgetKept(), Guarded("content", RemoveOldFiles);
        } catch (const std::exception& failure) {
            Log::Info("no news of content: {}", failure.what());
            // Without the server, the content of the last update is offered. If newer content is
            // in use already, nothing is found and it stays.
            if (inUse == builtIn) found = KeptContent();
        }
        // Compares the texts, since a catalogue fetched again is another object.
        const bool isRefused = found && refused && found->Text() == refused->Text();
        if (found && found->Text() != inUse->Text() && !isRefused) offered = found;
        check.Succeed(offered != nullptr);
    }

    // The list is taken by value, as the routine goes on after its caller has returned. Files
    // written before a failure stay, so another try fetches only the rest.
    Routine Download(std::vector<Catalogue::File> waiting, bool isLastTry, Pending<bool> download) {
        float size = 0, done = 0;
        for (auto& file : waiting) size += float(file.size);
        std::vector<std::pair<Catalogue::File, Pending<Http::Answer>>> running;
        try {
            std::error_code none;  // a full disk would keep nothing else of the player's
            // If the space can't be found out, `available` is the largest number there is, and the
            // download goes ahead.
            if (float(std::filesystem::space(Application::persistentPath, none).available) < size)
                throw std::runtime_error(fmt::format("the disk has no space for {:.2f} MB", size / (1 << 20)));
            while (!waiting.empty() || !running.empty()) {
                for (; running.size() < kAtOnce && !waiting.empty(); waiting.pop_back())
                    running.emplace_back(waiting.back(), Fetch(waiting.back().hash));
                co_await Frames(1);
                std::erase_if(running, [&](auto& each) {
                    auto& [file, answer] = each;
                    if (!answer.Done()) return false;
                    const int status = answer.Result().status;
                    // The server lacks what its own catalogue names, and asking again wouldn't
                    // help. 404 / 100 is 4 and counts as damaged; 503 / 100 is 5, fails in BodyOf
                    // and may be tried again.
                    if (status / 100 == 4) throw Damaged(file, fmt::format("status {}", status));
                    // Checked before it is written, so that a wrong answer never gets the name of
                    // the right file.
                    CheckContent(file, BodyOf(answer, NameOf(file)));
                    File::Write(Downloads() / file.hash, answer.Result().body);
                    done += float(file.size);
                    return true;
                });
                float arrived = done;
                for (const auto& [file, answer] : running) arrived += answer.Progress() * float(file.size);
                // With files of 4, 4 and 2 MB, the first done, the second half here and the third
                // at nothing, this is (4 + 2) / 10 = 0.6. With nothing to fetch the loop isn't
                // entered, and so nothing is divided by a size of 0.
                download.SetProgress(arrived / size);
            }
            download.Succeed(true);
        } catch (const std::exception& failure) {
            if (offered && (isLastTry || dynamic_cast<const Damaged*>(&failure))) {
                Refuse(failure);
                // A success, because what serves now needs no download: kept content was checked
                // as a whole, and otherwise what is in use stays.
                co_return download.Succeed(true);
            }
            Log::Exception("content", failure);
            download.Fail(failure.what());
        }
    }
};

}  // namespace

void Content::Open(const std::filesystem::path& from) {
    // Read first: if this throws, all the state stays as it was.
    builtIn = std::make_shared<const Catalogue>(File::Read(from / "catalogue.json"));
    folder = from;
    inUse = offered = refused = nullptr;
}

const Catalogue& Content::BuiltIn() {
    if (!builtIn) Open(Application::DataPath());
    return *builtIn;
}

// The reference, and entries and files found through it, may end when Update, ClearDownloads or
// Open puts another catalogue in its place.
const Catalogue& Content::InUse() {
    if (!inUse) BuiltIn(), inUse = builtIn;
    return *inUse;
}

bool Content::IsNewer() { return &InUse() != &BuiltIn(); }

const Catalogue& Content::Newest() { return offered ? *offered : InUse(); }

const Catalogue::File* Content::Find(const std::string& hash) {
    const Catalogue::File* file = InUse().FindFile(hash);
    return file ? file : BuiltIn().FindFile(hash);
}

std::string Content::Read(const Catalogue::File& file) { return Reader(file)(); }

std::function<std::string()> Content::Reader(const Catalogue::File& file) {
    // The path comes from the program's own catalogue, as a newer one may give another path for
    // the same content.
    if (const auto* own = BuiltIn().FindFile(file.hash))
        return [path = folder / own->path] { return File::Read(path); };
    if (!IsHere(file)) throw std::runtime_error("not downloaded");
    // Holds copies only and touches none of the shared catalogues, which is why it can run on
    // another thread. Whether the file is here was settled before, on the caller's.
    return [file, path = Downloads() / file.hash] {
        const std::string content = File::Read(path);
        try {
            CheckContent(file, content);
        } catch (const std::exception&) {
            std::filesystem::remove(path);  // the next update brings it again
            throw;
        }
        return content;
    };
}

std::string Content::ReadText(const Catalogue::File& file) {
    std::string text = Read(file);
    CheckJson(text);
    return text;
}

const Layout& Content::ReadOnce(const Catalogue::File& file) {
    static std::map<std::string, Layout> known;
    auto found = known.find(file.hash);
    // By hash, so a list that two catalogues share is parsed once. References stay valid, since a
    // map doesn't move its elements and nothing is erased. If reading throws, nothing is stored
    // and the next call tries again.
    if (found == known.end()) found = known.emplace(file.hash, Layout::parse(ReadText(file))).first;
    return found->second;
}

void Content::ReadLists() {
    for (const Catalogue::File& file : InUse().Files())
        if (file.list) Guarded("list " + file.hash, [&file] { ReadOnce(file); });
}

Pending<bool> Content::CheckForUpdate(const std::string& root) {
    InUse();  // opens what came with the program
    server = root;
    // Until the check is done, Newest is what is in use. `refused` stays, so that the same content
    // isn't offered again.
    offered = nullptr;
    Pending<bool> check;
    ContentUpdater::Instance().StartRoutine(ContentUpdater::Instance().Check(check));
    return check;
}

int64_t Content::DownloadSize(const std::vector<std::string>& keys) {
    int64_t size = 0;
    for (auto& file : Missing(keys)) size += file.size;
    return size;
}

Pending<bool> Content::Download(const std::vector<std::string>& keys, bool isLastTry) {
    Pending<bool> download;
    if (Application::persistentPath.empty()) {
        download.Fail("there is no folder to keep it in");
    } else {
        ContentUpdater::Instance().StartRoutine(
            ContentUpdater::Instance().Download(Missing(keys), isLastTry, download));
    }
    return download;
}

bool Content::Update(const std::function<void()>& tryOut) {
    if (!offered) return true;
    // Holds on to the old catalogue, which `inUse` alone may have kept alive, so that a failure
    // can bring it back.
    const auto before = inUse;
    try {
        CheckWhole(*offered);
        // Set before the try, so that everything `tryOut` loads comes from the new catalogue.
        inUse = offered;
        tryOut();
    } catch (const std::exception& failure) {
        inUse = before;
        // `offered` stays set here, so that Download can fetch what is missing and Update be
        // called again.
        if (!Missing(offered->Keys()).empty()) return false;  // a damaged file has gone
        Refuse(failure);
        // Tries what Refuse put in place. This ends after the kept content at the latest, because
        // Refuse then leaves `offered` null.
        return Update(tryOut);
    }
    offered = nullptr;
    if (!Application::persistentPath.empty()) Guarded("content", Keep);
    return true;
}

void Content::ClearDownloads() {
    if (Application::persistentPath.empty()) return;
    std::error_code ignored;
    std::filesystem::remove_all(Downloads(), ignored);
    // The files of any newer catalogue are gone, so only the program's own can serve.
    inUse = builtIn;
    offered = nullptr;
}

}  // namespace engine
