#include "engine/graphics/Sprites.h"

#include "engine/base/Context.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/StartThread.h"
#include "engine/describe/Json.h"

#include <algorithm>
#include <array>
#include <optional>
#include <stdexcept>

namespace engine
{
namespace
{

constexpr int PageSize = 1024;
/// Larger pictures get a texture of their own.
constexpr int LargestShared = 512;
/// A sprite's outermost pixels are repeated this far around it: smaller copies of the page must not mix neighbours.
constexpr int Rim = 4;
/// The pixels of a screen that shows the pictures as they are.
constexpr int ScreenWidth = 1080;

/// What the list says of a sprite.
struct Entry
{
    std::string Name, File, Tile, Group;
    float Width = 0, Height = 0;
    glm::vec2 Pivot{0.5f};
    std::array<float, 4> Border{}, Pad{};

    void Check()
    {
        if (Name.empty() || File.empty() || Width <= 0 || Height <= 0)
            throw std::runtime_error("a sprite needs a \"name\", a \"file\", a \"width\" and a \"height\"");
    }
    static void Describe(TypeDescription<Entry>& type)
    {
        type.Field("name", &Entry::Name);
        type.Field("file", &Entry::File);
        type.Field("width", &Entry::Width);
        type.Field("height", &Entry::Height);
        type.Field("pivot", &Entry::Pivot);
        type.Field("border", &Entry::Border);
        type.Field("pad", &Entry::Pad);
        type.Field("tile", &Entry::Tile);
        // For whoever draws or places it.
        type.Field("group", &Entry::Group);
        type.AfterRead(&Entry::Check);
    }
};

Borders ToBorders(const std::array<float, 4>& values)
{
    return {values[0], values[1], values[2], values[3]};
}

/// Empty when the file is none.
Bitmap ReadWithRim(const std::filesystem::path& file)
{
    const Bitmap picture = Bitmap::Load(file);
    if (picture.Empty())
        return {};
    Bitmap wide(picture.Width + 2 * Rim, picture.Height + 2 * Rim);
    for (int y = 0; y < wide.Height; ++y)
        for (int x = 0; x < wide.Width; ++x)
            wide.At(x, y) =
                picture.At(std::clamp(x - Rim, 0, picture.Width - 1), std::clamp(y - Rim, 0, picture.Height - 1));
    return wide;
}

/// Reads a large picture beside the game. Whoever needs its pixels first waits.
void ReadAhead(Texture& texture, const std::filesystem::path& file)
{
    const auto read = [file] { return Bitmap::Load(file); };
    const auto first = std::make_shared<std::future<Bitmap>>(StartThread(read));
    texture.SetSource([first, read] { return first->valid() ? first->get() : read(); });
}

/// The lowest place for a picture on a page that is filled so far up in each column; none when there is no room.
std::optional<glm::ivec2> FindRoom(const std::vector<int>& filled, int width, int height)
{
    std::optional<glm::ivec2> best;
    for (int x = 0; x + width <= PageSize; ++x)
    {
        const auto column = filled.begin() + x;
        // Beside a step it lies closest.
        if (x > 0 && *column == *std::prev(column))
            continue;
        const int y = *std::max_element(column, column + width);
        if (y + height <= PageSize && (!best || y < best->y))
            best = {x, y};
    }
    return best;
}

} // namespace

Sprites& Sprites::Get()
{
    return Context::Get<Sprites>();
}

Sprites::Sprites()
{
    const std::filesystem::path folder = ContentFolder() / "ui";
    std::vector<Entry> entries;
    Guard("Sprites", [&] { ReadJsonFile(folder / "sprites.json", entries); });
    for (const Entry& entry : entries)
    {
        auto sprite = std::make_unique<Sprite>();
        sprite->_file = (folder / entry.File).string();
        sprite->_size = {entry.Width, entry.Height};
        sprite->_pivot = entry.Pivot;
        sprite->_border = ToBorders(entry.Border);
        sprite->_pad = ToBorders(entry.Pad);
        sprite->_tiles = !entry.Tile.empty();
        _sprites.insert_or_assign(entry.Name, std::move(sprite));
    }
}

Sprite* Sprites::Find(std::string_view name) const
{
    const auto found = _sprites.find(name);
    return found == _sprites.end() ? nullptr : found->second.get();
}

std::vector<std::string> Sprites::Names() const
{
    std::vector<std::string> names;
    for (const auto& [name, sprite] : _sprites)
        names.push_back(name);
    return names;
}

void Sprites::Read(const Sprite& sprite)
{
    const std::filesystem::path file = std::exchange(sprite._file, {});
    const glm::ivec2 size = Bitmap::SizeOf(file);
    if (size.x == 0)
        return;
    sprite._part = {0, 0, static_cast<float>(size.x), static_cast<float>(size.y)};
    if (sprite._tiles || size.x > LargestShared || size.y > LargestShared)
    {
        _single.push_back(std::make_unique<Texture>(file));
        ReadAhead(*_single.back(), file);
        _single.back()->SetWrap(sprite._tiles ? TextureWrap::Repeat : TextureWrap::Clamp);
        _single.back()->SetMipmaps(true);
        _single.back()->SetMadeFor(ScreenWidth);
        sprite._texture = _single.back().get();
        return;
    }
    const glm::ivec2 at = Reserve(size.x + 2 * Rim, size.y + 2 * Rim);
    Texture& page = *_pages.back().Picture;
    _pages.back().Pictures.push_back({file, at});
    // A new screen has dozens of them: they are read side by side.
    _coming.push_back({StartThread([file] { return ReadWithRim(file); }), &page, at});
    sprite._part.x = static_cast<float>(at.x + Rim);
    sprite._part.y = static_cast<float>(at.y + Rim);
    sprite._texture = &page;
}

glm::ivec2 Sprites::Reserve(int width, int height)
{
    std::optional<glm::ivec2> room;
    if (!_pages.empty())
        room = FindRoom(_pages.back().Filled, width, height);
    if (!room)
    {
        AddPage();
        room = glm::ivec2(0);
    }
    std::fill_n(_pages.back().Filled.begin() + room->x, width, room->y + height);
    return *room;
}

void Sprites::Finish()
{
    for (Coming& coming : std::exchange(_coming, {}))
        coming.Page->Write(coming.At.x, coming.At.y, coming.Picture.get());
}

void Sprites::AddPage()
{
    // Nothing comes to the last one any more.
    Finish();
    if (!_pages.empty())
        _pages.back().Picture->SetSource(
            [pictures = _pages.back().Pictures]
            {
                Texture page(PageSize, PageSize);
                for (const Placed& placed : pictures)
                    page.Write(placed.At.x, placed.At.y, ReadWithRim(placed.File));
                return page.Pixels();
            });
    Page& page = _pages.emplace_back();
    page.Filled.resize(PageSize);
    page.Picture = std::make_unique<Texture>(PageSize, PageSize);
    page.Picture->SetMipmaps(true);
    page.Picture->SetMadeFor(ScreenWidth);
}

} // namespace engine
