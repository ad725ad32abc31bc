#pragma once

#include "engine/base/Described.h"
#include "engine/base/Object.h"

#include <memory>
#include <string>

namespace engine
{

/// Something that a designer made once and that everyone shares: a preset, a picture, a sound, a generator. Loaded when
/// it is first asked for, alive for the whole run, and told apart by identity. Hold it as `Ref<T>`.
class Asset : public Object
{
public:
    /// What files and saves call it. Stable, and unique among the assets of its class.
    const std::string& Name() const { return _name; }

protected:
    Asset() = default;
    /// For what is made while the game runs.
    explicit Asset(std::string name) : _name(std::move(name)) {}

private:
    friend class Content;
    friend class ContentStore;
    friend std::unique_ptr<Object> CopyObject(const Object&);
    std::string _name;
};

} // namespace engine
