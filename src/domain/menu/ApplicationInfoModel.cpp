#include "domain/menu/ApplicationInfoModel.h"

#include <boost/url.hpp>

#include "repositories/ApplicationInfoRepository.h"
#include "repositories/ConfigRepository.h"

namespace Tavrinomek::Common {

ApplicationInfoModel::ApplicationInfoModel()
    : ApplicationInfoModel(std::make_shared<ConfigRepository>(), std::make_shared<ApplicationInfoRepository>()) {}

ApplicationInfoModel::ApplicationInfoModel(std::shared_ptr<IConfigRepository> config,
                                           std::shared_ptr<IApplicationInfoRepository> info)
    : _config(std::move(config)), _info(std::move(info)) {}

std::string ApplicationInfoModel::GetDominoesRules() const {
    return _info->GetDominoesRules(_config->GetGameWinScore(DominoesGameId::AllFives),
                                   _config->GetGameWinScore(DominoesGameId::Draw),
                                   _config->GetGameWinScore(DominoesGameId::Block));
}

std::string ApplicationInfoModel::GetAllFivesDominoesRules() const {
    return _info->GetAllFivesDominoesRules(_config->GetGameWinScore(DominoesGameId::AllFives));
}

std::string ApplicationInfoModel::GetDrawDominoesRules() const {
    return _info->GetDrawDominoesRules(_config->GetGameWinScore(DominoesGameId::Draw));
}

std::string ApplicationInfoModel::GetBlockDominoesRules() const {
    return _info->GetBlockDominoesRules(_config->GetGameWinScore(DominoesGameId::Block));
}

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
