#pragma once

#include <algorithm>
#include <vector>

namespace vexa
{

class ArrayHelper
{
public:
    template <class T>
    static std::vector<T> ConcatArrays(std::vector<T> array1, const std::vector<T>& array2)
    {
        array1.insert(array1.end(), array2.begin(), array2.end());
        return array1;
    }
};

class ListHelper
{
public:
    /// Removes items from a list of references and says how many, empty ones included. From the longer list each item
    /// to remove takes one occurrence, else all.
    template <class T>
    static int RemoveUnion(std::vector<T>& srcList, const std::vector<T>& itemsToRemoveList)
    {
        if (itemsToRemoveList.empty())
            return 0;
        if (srcList.size() > itemsToRemoveList.size())
        {
            for (const T& item : itemsToRemoveList)
                if (const auto found = std::find(srcList.begin(), srcList.end(), item); found != srcList.end())
                    *found = T();
        }
        else
        {
            for (T& entry : srcList)
                if (std::find(itemsToRemoveList.begin(), itemsToRemoveList.end(), entry) != itemsToRemoveList.end())
                    entry = T();
        }
        return static_cast<int>(std::erase(srcList, T()));
    }
};

} // namespace vexa
