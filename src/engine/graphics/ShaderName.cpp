#include "engine/graphics/ShaderName.h"

#include <deque>
#include <map>

namespace engine
{
namespace
{

/// Names live as long as the process: the numbers are kept in static variables, which outlive a test's context.
struct Names
{
    std::map<std::string, int, std::less<>> Ids{{"", 0}};
    std::deque<std::string> Texts{""};

    static Names& Get()
    {
        static Names names;
        return names;
    }
};

} // namespace

ShaderName::ShaderName(std::string_view name)
{
    Names& names = Names::Get();
    const auto found = names.Ids.find(name);
    if (found != names.Ids.end())
    {
        _id = found->second;
        return;
    }
    _id = static_cast<int>(names.Texts.size());
    names.Texts.emplace_back(name);
    names.Ids.emplace(name, _id);
}

const std::string& ShaderName::Text() const
{
    return Names::Get().Texts[static_cast<std::size_t>(_id)];
}

} // namespace engine
