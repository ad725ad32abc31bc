#pragma once

#include "foundation/variables/AVariable.h"

#include <cstdint>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

namespace vexa
{

class BoolVariable : public AVariableOf<bool>
{
public:
    std::string ToString(std::string_view formatString = {}) const override;
};

class IntVariable : public AVariableOf<std::int32_t>
{
public:
    std::string ToString(std::string_view formatString = {}) const override;
};

/// Two decimals unless the format says otherwise.
class FloatVariable : public AVariableOf<float>
{
public:
    std::string ToString(std::string_view formatString = {}) const override;
};

class DoubleVariable : public AVariableOf<double>
{
public:
    std::string ToString(std::string_view formatString = {}) const override;
};

class StringVariable : public AVariableOf<std::string>
{
public:
    using AVariableOf::SetValue;
    void SetValue(const char* value) { SetValue(std::string(value)); }
    std::string ToString(std::string_view formatString = {}) const override;
};

class Vector2Variable : public AVariableOf<glm::vec2>
{
public:
    std::string ToString(std::string_view formatString = {}) const override;
};

class Vector3Variable : public AVariableOf<glm::vec3>
{
public:
    std::string ToString(std::string_view formatString = {}) const override;
};

} // namespace vexa
