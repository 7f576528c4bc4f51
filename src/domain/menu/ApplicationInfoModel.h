// The rules of the game as they are configured right now, and the way to ask its makers. What each page is for tells
// IApplicationInfoRepository.
#pragma once

#include <memory>
#include <string>

#include "game/rules/GameId.h"

namespace Tavrinomek::Common {

class IApplicationInfoRepository;
class IConfigRepository;

class ApplicationInfoModel {
public:
    ApplicationInfoModel();
    ApplicationInfoModel(std::shared_ptr<IConfigRepository> config, std::shared_ptr<IApplicationInfoRepository> info);

    std::string GetDominoesRules() const;  // of all variants
    std::string GetRulesOf(GameId game) const;
    std::string GetAllFivesDominoesRules() const { return GetRulesOf(GameId::AllFives); }
    std::string GetDrawDominoesRules() const { return GetRulesOf(GameId::Draw); }
    std::string GetBlockDominoesRules() const { return GetRulesOf(GameId::Block); }

    int GetWinScore(GameId game) const;

    // Opens a mail that already says which game, which device and which player it is about.
    std::string GetContactUsUrl() const;

private:
    const std::shared_ptr<IConfigRepository> _config;
    const std::shared_ptr<IApplicationInfoRepository> _info;
};

}  // namespace Tavrinomek::Common
