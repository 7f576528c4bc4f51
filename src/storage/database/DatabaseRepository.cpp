#include "storage/database/DatabaseRepository.h"

#include "app/images/DavinciFilesCache.h"
#include "base/Guard.h"
#include "storage/database/CommonDatabase.h"

namespace Tavrinomek::Common {

namespace {

constexpr double DaysToKeepPictures = 3;

}  // namespace

void DatabaseRepository::Initialize() {
    CommonDatabase::Instance();
    Guarded("old pictures", [] { DavinciFilesCache::ClearAll(TimeSpan::FromDays(DaysToKeepPictures)); });
}

}  // namespace Tavrinomek::Common
