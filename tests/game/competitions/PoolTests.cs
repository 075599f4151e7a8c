using Vantrel.Core;

namespace Vantrel.Game.Tests;

public sealed class PoolTests : ClubTests
{
    [Fact]
    public void Two_games_on_one_server_find_each_other()
    {
        Enter(Play);
        var (game, play) = StartSecondGame();
        Enter(play);
        Play.Until(() => Found(Game) && Found(game));
        string first = game.Manager.TeamName, second = Game.Manager.TeamName;
        play.See(second);
        Play.See(first);
        Play.Wait(1);
        Play.Tap("Play");
        Play.Until(() => Game.Match is { Match.IsF5PoolMatch: true });
        Assert.Equal(first, Game.Match!.Match.AwayTeamName);

        bool Found(GameManager game)
        {
            play.Wait(.1);
            return game.FindDeep<OpponentSearch>()?.PlayButton.Shown == true;
        }
    }

    [Fact]
    public void A_manager_can_decide_every_ball()
    {
        Play.Tap("Menu");
        Play.Tap("5-over pool");
        Play.Tap("Decide every ball");
        Play.Tap("Find an opponent");
        Play.Until(() => Game.FindDeep<OpponentSearch>()?.PlayButton.Shown == true);
        Play.Wait(1);
        Play.Tap("Play");
        Play.Until(() => Game.Match is { Match.Type: Match.NewGameplay });
        Play.See("Selected: 11");
    }

    static void Enter(Play play)
    {
        play.Tap("Menu");
        play.Tap("5-over pool");
        play.Tap("Find an opponent");
        play.See("Looking for an opponent");
    }
}
