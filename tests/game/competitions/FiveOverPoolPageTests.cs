using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

public sealed class FiveOverPoolPageTests : ClubTests
{
    [Fact]
    public void Pool_pairs_two_managers_who_search_at_the_same_time()
    {
        Enter(Driver);
        var (game, driver) = StartSecondGame();
        Enter(driver);
        Driver.WaitUntil(() => Found(Game) && Found(game));
        string first = game.Manager.TeamName;
        string second = Game.Manager.TeamName;
        driver.See(second);
        Driver.See(first);
        Driver.Wait(1);
        Driver.Tap("Play");
        Driver.WaitUntil(() => Game.Match is { Match.IsPoolMatch: true });
        Assert.Equal(first, Game.Match!.Match.AwayTeamName);

        bool Found(GameManager game)
        {
            driver.Wait(.1);
            return game.FindDeep<OpponentSearchView>()?.PlayButton.IsVisible == true;
        }
    }

    [Fact]
    public void Cancelled_pool_search_leaves_no_request_on_the_server()
    {
        Go(new ToFiveOverPool());
        Driver.See("Find an opponent");
        Driver.MaxPendingSeconds = 60;
        lock (World.Gate)
        {
            // the world is locked, so the server can't handle the search request before it is cancelled
            Driver.Tap("Find an opponent");
            Driver.Tap("Cancel");
            Driver.Wait(1);
        }
        Driver.MaxPendingSeconds = 0;
        Driver.WaitUntil(() => Driver.Shows("The match has been cancelled"));
        Driver.WaitUntil(() => Game.FindDeep<OpponentSearchView>() == null);
        Driver.Wait(1);
        lock (World.Gate)
            Assert.Empty(World.PoolRequests);
    }

    [Fact]
    public void Pool_search_shows_the_clubs_new_strength_after_a_lineup_change()
    {
        ChangeWorld(() =>
            World.Cricketers.Edit(World.FiveOverSides.SideOf(OwnClub)[0]).BattingSeam =
                SkillPoints.PerLevel * SkillScale.Max
        );
        Enter(Driver);
        Driver.WaitUntil(() => Game.FindDeep<OpponentSearchView>()?.LineupButton.IsVisible == true);
        Driver.Wait(1);
        int before = Batting();
        Driver.Tap("Line-up");
        Driver.See("Select 6 players");
        Driver.Wait(1);
        var lineup = Game.FindDeep<FiveOverLineupView>()!;
        Driver.Tap(lineup.Slots.First());
        Driver.Screen.RunGuarded(
            lineup.Squad.Children.OfType<PlayingElevenRow>().MaxBy(row => row.ScreenArea.Top)!.Press
        );
        Driver.Tap("Save");
        Driver.WaitUntil(() => Game.FindDeep<FiveOverLineupView>() == null);
        Assert.NotEqual(before, Batting());
        var own = Game.DescendantsAndSelf().OfType<PoolSide>().Last();
        Driver.WaitUntil(() => own.FindDeep<DisciplineRating>()!.Stars == Batting());

        int Batting()
        {
            lock (World.Gate)
                return (int)MathF.Round(World.FiveOverSides.StarsOf(OwnClub).Batting);
        }
    }

    [Fact]
    public void Pool_starts_a_match_in_which_the_manager_decides_every_ball()
    {
        Driver.Tap("Menu");
        Driver.Tap("5-over pool");
        Driver.Tap("Decide every ball");
        Driver.Wait(1);
        // once the first ladder match has been played, FindMatch starts the same search as "Find an opponent"
        Game.Home.Patch(home => home.HasPlayedLadder = 1);
        Driver.Screen.RunGuarded(Game.Frame!.FindMatch);
        Driver.WaitUntil(() => Game.FindDeep<OpponentSearchView>()?.PlayButton.IsVisible == true);
        Driver.Wait(1);
        Driver.Tap("Play");
        Driver.WaitUntil(() => Game.Match is { Match.Type: Match.Aimed });
        Driver.See("Selected: 11");
    }

    [Fact]
    public void Sponsor_video_ends_the_rest_of_tired_players()
    {
        ChangeWorld(() =>
        {
            for (int i = 0; i < FiveOverPool.MatchesPerHour; i++)
                World.FiveOvers.Add(
                    new()
                    {
                        Kind = FiveOverPoolMatches.Kind,
                        HomeId = Manager.ClubId,
                        Status = MatchStatus.Ended,
                        OpenedAt = World.Clock.Unix,
                    }
                );
        });
        Driver.Tap("Menu");
        Driver.Tap("5-over pool");
        Driver.See("Your players are back in");
        Driver.Tap("Play sooner");
        Driver.Wait(16);
        Driver.See("Great! Our players have returned");
        Driver.See("Find an opponent");
    }

    [Fact]
    public void Pool_ranking_shows_a_climb_and_links_to_the_managers_overtaken()
    {
        string second = "";
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).FiveOverPool = new()
            {
                Days = [new() { Day = World.Clock.Today, Wins = 100 }],
                RankBefore = 20,
            };
            second = World.FiveOverPool.RankClubs(FiveOverPool.Week)[1].Manager.Name;
        });
        Go(new ToFiveOverPool(ShowLeaderboardAnimation: true));
        Driver.See("Up 19 places");
        Driver.Tap(second);
        Driver.WaitUntil(() => Game.Page is TeamController);
    }

    [Fact]
    public void Open_pool_page_shows_the_next_daily_goal_when_it_begins()
    {
        ChangeWorld(() => World.Managers.Edit(Manager).Goals.NextAt = World.Clock.Unix + 5);
        Go(new ToFiveOverPool());
        Driver.See("Next goal in");
        AdvanceTime(7);
        Driver.See("Daily goal");
    }

    [Fact]
    public void Unfinished_pool_match_shows_the_score_at_which_it_was_left()
    {
        MatchViewPage begun = null!;
        ChangeWorld(() =>
            begun = World.FiveOverMatches.Begin(
                World.FiveOverMatches.Start(
                    FiveOverPoolMatches.Kind,
                    Manager,
                    World.Clubs.First(club => club != OwnClub).Id
                )
            )
        );
        SampleMatch.PlayTo(Game.Matches.GetOrSaveMatch(new ToMatchScene(begun.Match.Id), begun), (_, match) =>
            match.FirstInnings.TotalBalls == 19
        );
        Go(new ToFiveOverPool());
        Driver.See("Play on");
        Driver.See($"v {begun.Match.AwayTeamName}");
        Driver.See(" after 3.1 overs");
    }

    static void Enter(ScreenDriver driver)
    {
        driver.Tap("Menu");
        driver.Tap("5-over pool");
        driver.Tap("Find an opponent");
        driver.See("Looking for an opponent");
    }
}
