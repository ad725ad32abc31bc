#pragma once

namespace vexa
{

/// A screen or window that says whether a banner may stand under it. Without a word there is none.
class IShowBannerControl
{
public:
    virtual ~IShowBannerControl() = default;
    virtual bool ShowBanner() const = 0;
};

} // namespace vexa
