#include "ui/views/PictureViews.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(AvatarView)
ENGINE_COMPONENT(SelectableImageView)
ENGINE_COMPONENT(ResourcesRowItemView)
ENGINE_COMPONENT(LeagueIconView)
ENGINE_COMPONENT(PrizeView)
ENGINE_COMPONENT(AchievementItemView)

}  // namespace Tavrinomek::Common
