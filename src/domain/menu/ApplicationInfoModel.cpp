#include "domain/menu/ApplicationInfoModel.h"

#include <boost/url.hpp>

#include "game/DominoesVariants.h"
#include "repositories/ApplicationInfoRepository.h"
#include "repositories/ConfigRepository.h"

namespace Tavrinomek::Common {

ApplicationInfoModel::ApplicationInfoModel()
    : ApplicationInfoModel(std::make_shared<ConfigRepository>(), std::make_shared<ApplicationInfoRepository>()) {}

ApplicationInfoModel::ApplicationInfoModel(std::shared_ptr<IConfigRepository> config,
                                           std::shared_ptr<IApplicationInfoRepository> info)
    : _config(std::move(config)), _info(std::move(info)) {}

std::string ApplicationInfoModel::GetDominoesRules() const {
    std::map<GameId, int> winScores;
    for (const auto& variant : DominoesVariants()) winScores[variant.Game] = _config->GetGameWinScore(variant.Game);
    return _info->GetDominoesRules(winScores);
}

std::string ApplicationInfoModel::GetRulesOf(GameId game) const { return _info->GetRulesOf(game); }

int ApplicationInfoModel::GetWinScore(GameId game) const { return _config->GetGameWinScore(game); }

std::string ApplicationInfoModel::GetContactUsUrl() const {
    const auto encode = [](const std::string& text) {
        return boost::urls::encode(text, boost::urls::unreserved_chars);
    };
    const auto body = fmt::format("\n\n\n\n\n {}\n{}\nUID:{}", _config->GetApplicationInfo(), _config->GetSystemInfo(),
                                  _config->GetRemoteUserInfo());
    return fmt::format("mailto:{}?subject={}&body={}", _config->GetContactUsEmail(), encode("Contact Us"),
                       encode(body));
}

}  // namespace Tavrinomek::Common
