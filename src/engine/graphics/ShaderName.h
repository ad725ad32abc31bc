#pragma once

#include <string>
#include <string_view>

namespace engine
{

/// A name that shaders know, of a property ("_Color") or of a keyword ("_ADVANCED"), kept as a number: cheap to copy
/// and compare. Make it once where it is used every frame.
class ShaderName
{
public:
    ShaderName() = default;
    ShaderName(std::string_view name);
    ShaderName(const char* name) : ShaderName(std::string_view(name)) {}
    ShaderName(const std::string& name) : ShaderName(std::string_view(name)) {}

    int Id() const { return _id; }
    const std::string& Text() const;
    auto operator<=>(const ShaderName&) const = default;

private:
    int _id = 0;
};

} // namespace engine
