#include "foundation/remote/RemoteConfigFetcher.h"

#include "engine/base/Context.h"
#include "engine/base/MainThread.h"

#include <utility>
#include <vector>

namespace vexa
{
namespace
{

enum class FetchState
{
    Initial,
    Fetching,
    Successful,
    Failed
};

struct Question
{
    std::string Id;
    RemoteConfigFetcher::Callback Callback;
};

struct Fetcher
{
    std::unique_ptr<IRemoteConfigService> Service;
    FetchState CurrentState = FetchState::Initial;
    std::vector<Question> Waiting;

    /// Whoever can make nothing of the value leaves things as they are.
    void Answer(const Question& question) const
    {
        engine::Guard([&] { return "Remote value " + question.Id; },
                      [&] { question.Callback(RemoteConfigValue(Service ? Service->Value(question.Id) : "")); });
    }
};

Fetcher& State()
{
    return engine::Context::Get<Fetcher>();
}

} // namespace

void RemoteConfigFetcher::SetService(std::unique_ptr<IRemoteConfigService> service)
{
    State().Service = std::move(service);
}

void RemoteConfigFetcher::Fetch()
{
    Fetcher& fetcher = State();
    fetcher.CurrentState = FetchState::Fetching;
    if (!fetcher.Service)
        return OnFetchComplete(false);
    // Never from the cache: a change must reach players at their next start.
    fetcher.Service->Fetch(std::chrono::seconds(0),
                           [](bool success) { engine::MainThread::Post([success] { OnFetchComplete(success); }); });
}

void RemoteConfigFetcher::OnFetchComplete(bool success)
{
    Fetcher& fetcher = State();
    fetcher.CurrentState = success ? FetchState::Successful : FetchState::Failed;
    if (success)
        fetcher.Service->Activate();
    else
        engine::LogError("[RemoteConfig] Fetching from server has failed...");
    for (const Question& question : std::exchange(fetcher.Waiting, {}))
        fetcher.Answer(question);
}

bool RemoteConfigFetcher::GetValue(std::string id, Callback callback)
{
    Fetcher& fetcher = State();
    const Question question{std::move(id), std::move(callback)};
    if (fetcher.CurrentState == FetchState::Successful || fetcher.CurrentState == FetchState::Failed)
    {
        fetcher.Answer(question);
        return true;
    }
    fetcher.Waiting.push_back(question);
    return false;
}

} // namespace vexa
