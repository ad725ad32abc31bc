#include "engine/graphics/Shader.h"

#include "engine/base/Context.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"

#include <charconv>
#include <fmt/format.h>
#include <map>
#include <memory>
#include <set>
#include <sstream>
#include <stdexcept>

namespace engine
{
namespace
{

struct GlobalState
{
    // Nothing here removes a shader, so pointers from Find hold as long as this state does.
    std::map<std::string, std::unique_ptr<Shader>, std::less<>> Shaders; // Null: it could not be read.
    PropertyBlock Properties;
    std::set<ShaderName> Keywords;
};

// The `blend` line takes any word that is missing here as the name of a property, without an
// error.
const std::map<std::string, BlendFactor, std::less<>> BlendFactors{
    {"Zero", BlendFactor::Zero},
    {"One", BlendFactor::One},
    {"TargetColor", BlendFactor::TargetColor},
    {"SourceColor", BlendFactor::SourceColor},
    {"OneMinusTargetColor", BlendFactor::OneMinusTargetColor},
    {"SourceAlpha", BlendFactor::SourceAlpha},
    {"OneMinusSourceColor", BlendFactor::OneMinusSourceColor},
    {"TargetAlpha", BlendFactor::TargetAlpha},
    {"OneMinusTargetAlpha", BlendFactor::OneMinusTargetAlpha},
    {"OneMinusSourceAlpha", BlendFactor::OneMinusSourceAlpha},
};
const std::map<std::string, CullMode, std::less<>> CullModes{
    {"None", CullMode::None}, {"Front", CullMode::Front}, {"Back", CullMode::Back}};
const std::map<std::string, int, std::less<>> Queues{{"Background", RenderQueue::Background},
                                                     {"Geometry", RenderQueue::Geometry},
                                                     {"Transparent", RenderQueue::Transparent},
                                                     {"Overlay", RenderQueue::Overlay}};

// The whole word has to be a number: "1.5" gives 1.5, while "1.5f" stops before the end and
// throws.
float Number(const std::string& word)
{
    float value = 0;
    const char* end = word.data() + word.size();
    // Whatever the decimal mark of the player's country.
    if (const auto read = std::from_chars(word.data(), end, value); read.ec != std::errc() || read.ptr != end)
        throw std::runtime_error(fmt::format("\"{}\" is no number", word));
    return value;
}

std::string ReadShaderFile(const std::string& name)
{
    if (auto text = ReadFile(ContentFolder() / "shaders" / (name + ".glsl")))
        return *std::move(text);
    throw std::runtime_error(fmt::format("there is no content/shaders/{}.glsl", name));
}

// A failed choice lists what is possible in the order of the map: "Left" is none of Back, Front,
// None.
template <class Map>
typename Map::mapped_type Choose(const Map& choices, const std::string& word)
{
    const auto found = choices.find(word);
    if (found != choices.end())
        return found->second;
    std::string known;
    for (const auto& [name, value] : choices)
        known += (known.empty() ? "" : ", ") + name;
    throw std::runtime_error(fmt::format("\"{}\" is none of {}", word, known));
}

} // namespace

/// Reads a shader file from top to bottom. Code before the first stage belongs to both stages of every pass.
class ShaderReader
{
public:
    explicit ShaderReader(Shader& shader) : _shader(shader) {}

    void Read(const std::string& text)
    {
        std::istringstream lines(text);
        std::string line;
        for (int number = 1; std::getline(lines, line); ++number)
        {
            std::istringstream words(line);
            std::string first, command;
            words >> first;
            if (first != "#pragma")
            {
                *_code += line + '\n';
                continue;
            }
            words >> command;
            std::vector<std::string> values;
            // A word that starts with // ends the values, so a remark may follow on the same line.
            for (std::string word; words >> word && !word.starts_with("//");)
                values.push_back(word);
            try
            {
                Obey(command, values, number);
            }
            catch (const std::exception& error)
            {
                throw std::runtime_error(fmt::format("line {}: {}", number, error.what()));
            }
        }
        // The end of the text closes the last pass, as the next `pass` line would.
        FinishPass();
    }

private:
    // Settings before the first pass go to _common, which StartPass copies into each pass. Later
    // ones change the current pass alone.
    ShaderPass& State() { return _inPass ? _pass : _common; }

    void Obey(const std::string& command, const std::vector<std::string>& values, int line)
    {
        const auto need = [&](std::size_t count)
        {
            if (values.size() < count)
                throw std::runtime_error(fmt::format("#pragma {} needs {} more", command, count - values.size()));
        };
        if (command == "vertex" || command == "fragment")
        {
            // A file with a single pass needs no `pass` line: its first stage opens one.
            if (!_inPass)
                StartPass();
            _code = command == "vertex" ? &_vertex : &_fragment;
            *_code += fmt::format("#line {} 0\n", line + 1);
        }
        else if (command == "pass")
        {
            FinishPass();
            StartPass();
            _code = &_passCode;
            *_code += fmt::format("#line {} 0\n", line + 1);
        }
        else if (command == "keywords")
            for (const std::string& keyword : values)
                _shader._keywords.emplace_back(keyword);
        else if (command == "property")
        {
            need(2);
            glm::vec4 value(0);
            // Takes up to four numbers and ignores more; those that are missing stay 0. "_Tint 1
            // 0.5" gives (1, 0.5, 0, 0).
            for (std::size_t i = 1; i < values.size() && i < 5; ++i)
                value[static_cast<int>(i) - 1] = Number(values[i]);
            _shader._defaults.SetVector(values[0], value);
        }
        else if (command == "blend")
        {
            need(2);
            ShaderPass& pass = State();
            pass.Blend = true;
            // Names that are no factor are integers of the material.
            const auto source = BlendFactors.find(values[0]), target = BlendFactors.find(values[1]);
            // An empty name means that the factor is fixed. "blend _From Zero" sets SourceProperty
            // to "_From", leaves Source at One and fixes Target as Zero.
            pass.SourceProperty = source == BlendFactors.end() ? ShaderName(values[0]) : ShaderName();
            pass.TargetProperty = target == BlendFactors.end() ? ShaderName(values[1]) : ShaderName();
            pass.Source = source == BlendFactors.end() ? BlendFactor::One : source->second;
            pass.Target = target == BlendFactors.end() ? BlendFactor::Zero : target->second;
        }
        else if (command == "cull")
        {
            need(1);
            State().Cull = Choose(CullModes, values[0]);
        }
        else if (command == "behind")
            State().ReadsTarget = true;
        else if (command == "depth")
        {
            // Both go off first, so the line states everything: "depth Test" alone also turns
            // writing off.
            State().DepthTest = State().DepthWrite = false;
            for (const std::string& value : values)
                if (value == "Test")
                    State().DepthTest = true;
                else if (value == "Write")
                    State().DepthWrite = true;
                else if (value != "None")
                    throw std::runtime_error(fmt::format("\"{}\" is none of None, Test, Write", value));
        }
        else if (command == "queue")
        {
            need(1);
            // The second value shifts the queue and loses its fraction: "Transparent 10" gives
            // 3010.
            _shader._queue = Choose(Queues, values[0]) + (values.size() > 1 ? static_cast<int>(Number(values[1])) : 0);
        }
        else if (command == "include")
        {
            need(1);
            _shader._sources.push_back("include/" + values[0]);
            *_code += fmt::format("#line 1 {}\n{}\n#line {} 0\n", _shader._sources.size() - 1,
                                  ReadShaderFile(_shader._sources.back()), line + 1);
        }
        else
            throw std::runtime_error(fmt::format("#pragma {} is unknown", command));
    }

    void StartPass()
    {
        _inPass = true;
        _pass = _common;
    }

    void FinishPass()
    {
        // The first `pass` line comes here with no pass open and has nothing to finish.
        if (!_inPass)
            return;
        // A pass without a vertex stage takes that of the pass before it.
        if (_vertex.empty())
            _vertex = _lastVertex;
        // Only the vertex stage is inherited. The first pass has none before it and must bring
        // both.
        if (_vertex.empty() || _fragment.empty())
            throw std::runtime_error("a pass needs #pragma vertex and #pragma fragment");
        // Shared code comes first, so that the stages can use what it declares.
        _pass.Vertex = "#line 1 0\n" + _commonCode + _passCode + _vertex;
        _pass.Fragment = "#line 1 0\n" + _commonCode + _passCode + _fragment;
        // Kept without the code of its pass: a pass that inherits it puts its own _passCode in
        // front.
        _lastVertex = _vertex;
        _shader._passes.push_back(_pass);
        // The buffers must be empty for the next pass, which tells by that whether a stage was
        // given. _commonCode stays for all passes.
        _passCode.clear();
        _vertex.clear();
        _fragment.clear();
        _inPass = false;
    }

    Shader& _shader;
    ShaderPass _common;
    ShaderPass _pass;
    bool _inPass = false;
    std::string _commonCode, _passCode, _vertex, _fragment, _lastVertex;
    // Points into this very object, so a copied reader would write into the buffers of the first.
    std::string* _code = &_commonCode;
};

// The name has been moved into Asset by the time _sources is made, hence Name() and not the
// parameter.
Shader::Shader(std::string name, const std::string& text) : Asset(std::move(name)), _sources{Name()}
{
    ShaderReader(*this).Read(text);
    if (_passes.empty())
        throw std::runtime_error("a shader needs #pragma vertex and #pragma fragment");
    // A keyword that is listed twice counts twice.
    if (_keywords.size() > 64)
        throw std::runtime_error("a shader has at most 64 keywords");
}

Shader* Shader::Find(const std::string& name)
{
    auto& shaders = Context::Get<GlobalState>().Shaders;
    if (const auto found = shaders.find(name); found != shaders.end())
        return found->second.get();
    // The empty place is made before reading. After a failure it stays null, so later calls return
    // null without reading the file or logging again.
    std::unique_ptr<Shader>& shader = shaders[name];
    try
    {
        shader = std::make_unique<Shader>(name, ReadShaderFile(name));
    }
    catch (const std::exception& error)
    {
        LogError("Cannot read the shader \"{}\": {}", name, error.what());
    }
    return shader.get();
}

// Keywords are a set, not a count: switched on twice, one is still off after a single call with
// false.
void Shader::SetGlobalKeyword(ShaderName keyword, bool on)
{
    auto& keywords = Context::Get<GlobalState>().Keywords;
    if (on)
        keywords.insert(keyword);
    else
        keywords.erase(keyword);
}

bool Shader::GlobalKeyword(ShaderName keyword)
{
    return Context::Get<GlobalState>().Keywords.contains(keyword);
}

// This is the shared block itself, so changes to it last.
PropertyBlock& Shader::Globals()
{
    return Context::Get<GlobalState>().Properties;
}

} // namespace engine
