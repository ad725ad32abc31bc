#pragma once

namespace skarn
{

/// Registers all classes of the game and opens its content.
void OpenGameContent();

} // namespace skarn
