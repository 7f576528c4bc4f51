#include "domain/settings/ConfigModel.h"

#include "repositories/ConfigRepository.h"

namespace Tavrinomek::Common {

ConfigModel::ConfigModel() : ConfigModel(std::make_shared<ConfigRepository>()) {}

std::vector<int> ConfigModel::GetLobbyWinScores() const { return _config->GetLobbyWinScores(); }

std::string ConfigModel::GetTermsOfUseUrl() const { return _config->GetTermsOfUseUrl(); }

std::string ConfigModel::GetPrivacyPolicyUrl() const { return _config->GetPrivacyPolicyUrl(); }

}  // namespace Tavrinomek::Common
