#pragma once

#include <exception>
#include <vector>

namespace vexa
{

/// The error, then the one that it was thrown on top of (std::throw_with_nested), and so on.
std::vector<std::exception_ptr> InnerExceptionsAndSelf(std::exception_ptr error);

} // namespace vexa
