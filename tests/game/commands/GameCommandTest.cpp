#include "game/commands/GameCommand.h"

#include <gtest/gtest.h>

#include "base/Json.h"

namespace Tavrinomek::Common {
namespace {

// Other versions of the game read and write the same texts.
TEST(GameCommand, TravelsAsItAlwaysDid) {
    using Mapper = GameCommandMapper;
    const std::vector<Dice> boneyard{{1, 4}};
    const std::vector<PlayerHand> hands{PlayerHand("ann", {{5, 2}})};
    const CreateGameCommand create{{GameCommandId::CreateGame, "ann"}, Mapper::Apply(GameId::AllFives), 0, 150};
    const StartGameCommand start{{GameCommandId::StartGame, "ann"},
                                 {{"ann", "bob"}, Mapper::Apply(boneyard), Mapper::Apply(hands)}};
    const CompleteMoveCommand open{
        {GameCommandId::CompleteMove, "ann"}, Mapper::Apply(Dice{5, 2}), Mapper::Apply(Dice::None())};
    EXPECT_EQ(ToJson(create), R"({"command":1,"instigatorId":"ann","game":2,"maxRounds":0,"maxScore":150})");
    EXPECT_EQ(ToJson(start), R"({"command":2,"instigatorId":"ann","data":{"playersIds":["ann","bob"],)"
                             R"("boneyardDices":[{"sideA":1,"sideB":4}],)"
                             R"("playersDices":[{"ownerId":"ann","dices":[{"sideA":5,"sideB":2,"ownerId":"ann"}]}]}})");
    EXPECT_EQ(ToJson(open), R"({"command":4,"instigatorId":"ann","actionDice":{"sideA":5,"sideB":2},)"
                            R"("connectToDice":{"sideA":-1,"sideB":-1}})");

    const auto read = std::get<StartGameCommand>(DeserializeGameCommand(ToJson(start)));
    const auto hand = Mapper::Apply(read.data.playersDices.front());
    EXPECT_EQ(hand.OwnerId, "ann");
    EXPECT_EQ(hand.Dices.front(), (Dice{5, 2}));
}

TEST(GameCommand, NamesTheVariantsByNumbersOfItsOwn) {
    for (const auto& [number, game] :
         {std::pair(0, GameId::None), std::pair(1, GameId::Draw), std::pair(2, GameId::AllFives),
          std::pair(3, GameId::Block), std::pair(200, GameId::None)})
        EXPECT_EQ(GameCommandMapper::Apply(SerializableGameVariant(number)), game) << number;
}

}  // namespace
}  // namespace Tavrinomek::Common
