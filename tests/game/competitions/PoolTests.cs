/*
 * Tests the five-over pool from the search for an opponent to the match, along with its ranking,
 * daily goals, rest periods and unfinished matches. Enter takes a player through the menu into a
 * search, and one test runs a second game beside the first so that the two can be paired. Other
 * tests prepare the server's world with Change, then open the pool page and compare the screen
 * with that world.
 */
using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

public sealed class PoolTests : ClubTests
{
    [Fact]
    public void Pool_pairs_two_managers_who_search_at_the_same_time()
    {
        Enter(Play);
        var (game, play) = StartSecondGame();
        Enter(play);
        Play.Until(() => Found(Game) && Found(game));
        // The names go crosswise: "first" is the club of the second game, and "second" is the club
        // of Game. Each player must see the other's.
        string first = game.Manager.TeamName, second = Game.Manager.TeamName;
        play.See(second);
        Play.See(first);
        Play.Wait(1);
        Play.Tap("Play");
        Play.Until(() => Game.Match is { Match.IsF5PoolMatch: true });
        Assert.Equal(first, Game.Match!.Match.AwayTeamName);

        bool Found(GameManager game)
        {
            // Waits on the second player whichever game is asked about, so the second game keeps
            // running while Play.Until drives the first.
            play.Wait(.1);
            // Without an open search the result is null, which counts as not found.
            return game.FindDeep<OpponentSearch>()?.PlayButton.Shown == true;
        }
    }

    [Fact]
    public void Cancelled_pool_search_leaves_no_request_on_the_server()
    {
        Go(new ToF5Pool());
        Play.See("Find an opponent");
        // The lag and the held gate keep the search request under way while it is cancelled, so
        // the cancellation overtakes it.
        Play.Lag = 60;
        lock (World.Gate)
        {
            // the server is locked, and hasn't received the search request yet
            Play.Tap("Find an opponent");
            Play.Tap("Cancel");
            Play.Wait(1);
        }
        Play.Lag = 0;
        Play.Until(() => Play.Says("Match has been cancelled"));
        Play.Until(() => Game.FindDeep<OpponentSearch>() == null);
        // Gives a late search request time to arrive before the list is checked.
        Play.Wait(1);
        lock (World.Gate) Assert.Empty(World.PoolRequests);
    }

    [Fact]
    public void Pool_search_shows_the_clubs_new_strength_after_a_lineup_change()
    {
        // Lifts one of the six far enough that replacing him should change the club's stars.
        Change(() => World.Cricketers.Change(World.Sixes.Of(Own)[0]).BattingSeam = SkillPoints.OfALevel * SkillScale.Top);
        Enter(Play);
        Play.Until(() => Game.FindDeep<OpponentSearch>()?.LineupButton.Shown == true);
        Play.Wait(1);
        int before = Batting();
        Play.Tap("Line-up");
        Play.See("Select 6 players");
        Play.Wait(1);
        var lineup = Game.FindDeep<F5LineupView>()!;
        Play.Tap(lineup.Slots.First());
        // Picks the row with the greatest Top and calls its Press directly, so the row needn't be
        // within reach of a tap.
        Play.Screen.Guarded(lineup.Squad.Children.OfType<PlayingElevenRow>().MaxBy(row => row.OnScreen.Top)!.Press);
        Play.Tap("Save");
        Play.Until(() => Game.FindDeep<F5LineupView>() == null);
        // The replacement must change the rounded stars, or the check below would also pass with
        // the old strength.
        Assert.NotEqual(before, Batting());
        var own = Game.All().OfType<PoolSide>().Last();
        Play.Until(() => own.FindDeep<CraftFigure>()!.Stars == Batting());

        int Batting()
        {
            // MathF.Round takes halves to the even number, so 2.5 stars give 2 and 3.5 give 4.
            lock (World.Gate) return (int)MathF.Round(World.Sixes.StarsOf(Own).Batting);
        }
    }

    [Fact]
    public void Pool_starts_a_match_in_which_the_manager_decides_every_ball()
    {
        Play.Tap("Menu");
        Play.Tap("5-over pool");
        Play.Tap("Decide every ball");
        Play.Wait(1);
        // once the first ladder match has been played, FindMatch starts the same search as "Find an opponent"
        Game.Home.Patch(home => home.FirstPlayedLadderF5 = 1);
        Play.Screen.Guarded(Game.Frame!.FindMatch);
        Play.Until(() => Game.FindDeep<OpponentSearch>()?.PlayButton.Shown == true);
        Play.Wait(1);
        Play.Tap("Play");
        Play.Until(() => Game.Match is { Match.Type: Match.Aimed });
        Play.See("Selected: 11");
    }

    [Fact]
    public void Sponsor_video_ends_the_rest_of_tired_players()
    {
        Change(() =>
        {
            // Uses up the hour's matches by adding that many finished ones, all begun now, so the
            // players need rest.
            for (int i = 0; i < Pool.MatchesAnHour; i++)
                World.FiveOvers.Add(new() { Kind = PoolMatches.Kind, HomeId = Manager.ClubId, Status = MatchStatus.Ended, BegunAt = World.Clock.Unix });
        });
        Play.Tap("Menu");
        Play.Tap("5-over pool");
        Play.See("Your players are back in");
        Play.Tap("Play sooner");
        Play.Wait(16);
        Play.See("Great! Our players have returned home");
        Play.See("Find an opponent");
    }

    [Fact]
    public void Pool_ranking_shows_a_climb_and_links_to_the_managers_overtaken()
    {
        string second = "";
        Change(() =>
        {
            // A hundred wins today should put the manager first. From rank 20 to rank 1 is the "19
            // up" expected below.
            World.Managers.Change(Manager).FiveOverPool = new() { Days = [new() { Day = World.Clock.Today, Wins = 100 }], RankBefore = 20 };
            // Index 1 is the manager in second place, read after the wins are added so that the
            // ranking includes them.
            second = World.Pool.Ranking(Pool.Week)[1].Manager.Name;
        });
        Go(new ToF5Pool(ShowLeaderboardAnimation: true));
        Play.See("19 up");
        Play.Tap(second);
        Play.Until(() => Game.Page is TeamController);
    }

    [Fact]
    public void Open_pool_page_shows_the_next_daily_goal_when_it_begins()
    {
        // The goal is due 5 after the present clock, and the 7 passed below go beyond it while the
        // page stays open.
        Change(() => World.Managers.Change(Manager).Goals.NextAt = World.Clock.Unix + 5);
        Go(new ToF5Pool());
        Play.See("Next goal in");
        Pass(7);
        Play.See("Daily goal");
    }

    [Fact]
    public void Unfinished_pool_match_shows_the_score_at_which_it_was_left()
    {
        // Filled in by the callback, which must have run by the time Change returns, as the next
        // statement uses it.
        MatchViewPage begun = null!;
        Change(() => begun = World.FiveOverMatches.Begin(World.FiveOverMatches.Start(
            PoolMatches.Kind, Manager, World.Clubs.First(club => club != Own).Id)));
        // Stops after 19 balls: three overs of six and one more, shown as "3.1 overs".
        SampleMatch.PlayTo(Game.Matches.Keep(new ToMatchScene(begun.Match.Id), begun), (_, match) => match.FirstInnings.TotalBalls == 19);
        Go(new ToF5Pool());
        Play.See("Play on");
        Play.See($"v {begun.Match.AwayTeamName}");
        Play.See(" after 3.1 overs");
    }

    /// <summary>
    /// Takes the player as a parameter so that both games can enter the same way. It returns once
    /// the search is on screen, so callers can rely on it having begun.
    /// </summary>
    static void Enter(Play play)
    {
        play.Tap("Menu");
        play.Tap("5-over pool");
        play.Tap("Find an opponent");
        play.See("Looking for an opponent");
    }
}
