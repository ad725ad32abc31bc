#include "core/ExceptionExtensions.h"

namespace vexa
{

std::vector<std::exception_ptr> InnerExceptionsAndSelf(std::exception_ptr error)
{
    std::vector<std::exception_ptr> errors;
    while (error)
    {
        errors.push_back(error);
        try
        {
            std::rethrow_exception(error);
        }
        catch (const std::nested_exception& outer)
        {
            error = outer.nested_ptr();
        }
        catch (...)
        {
            error = nullptr;
        }
    }
    return errors;
}

} // namespace vexa
