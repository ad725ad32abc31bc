#pragma once

namespace engine
{

/// Handed to `static void Describe(engine::TypeDescription<X>& type)`, which every class that stands in a file has.
/// Class headers need no more than this; the file with the Describe function includes
/// engine/describe/TypeDescription.h.
template <class C>
class TypeDescription;

class TypeRegistry;

} // namespace engine
