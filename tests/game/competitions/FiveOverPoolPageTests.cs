using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Tests the 5-over pool, which finds opponents for short matches.</summary>
public sealed class FiveOverPoolPageTests : ClubTests
{
    /// <summary>Shows the search for an opponent, and then the opponent. Null if it is closed.</summary>
    OpponentSearchView? OpponentSearch => Game.FindDeep<OpponentSearchView>();

    static void StartSearch(ScreenDriver driver)
    {
        driver.Tap("Menu");
        driver.Tap("5-over pool");
        driver.Tap("Find an opponent");
        driver.See("Looking for an opponent");
    }

    /// <summary>The pool finds opponents for short matches.</summary>
    [Fact]
    public void Pool_pairs_two_managers_who_search_at_the_same_time()
    {
        var (otherGame, otherDriver) = StartSecondGame();

        SearchUntilPaired(otherGame, otherDriver);

        Driver.See(otherGame.Manager.TeamName);
        otherDriver.See(Game.Manager.TeamName);
    }

    [Fact]
    public void Pool_match_is_played_against_the_manager_who_was_found()
    {
        var (otherGame, otherDriver) = StartSecondGame();
        SearchUntilPaired(otherGame, otherDriver);

        Driver.Tap("Play");

        Driver.WaitUntil(() => Game.Match is { Match.IsPoolMatch: true });
        Assert.Equal(otherGame.Manager.TeamName, Game.Match!.Match.AwayTeamName);
    }

    /// <summary>Searches for an opponent in both games, until each has found one.</summary>
    void SearchUntilPaired(GameManager otherGame, ScreenDriver otherDriver)
    {
        StartSearch(Driver);
        StartSearch(otherDriver);
        Driver.WaitUntil(() =>
        {
            otherDriver.Wait(.1); // time has to pass in both games
            return HasOpponent(Game) && HasOpponent(otherGame);
        });
        Driver.Settle();

        static bool HasOpponent(GameManager game) =>
            game.FindDeep<OpponentSearchView>() is { PlayButton.IsVisible: true };
    }

    /// <summary>
    /// Searches for an opponent, and cancels the search while the server is still busy with something else.
    /// </summary>
    void CancelSearchBeforeServerHandlesIt()
    {
        // usually, the game's time stands still while a response is pending, but this manager doesn't wait for it
        Driver.MaxPendingSeconds = 60;
        lock (World.Gate)
        {
            Driver.Tap("Find an opponent");
            Driver.Tap("Cancel");
            Driver.Settle();
        }
        Driver.MaxPendingSeconds = 0;
    }

    [Fact]
    public void Cancelled_pool_search_leaves_no_request_on_the_server()
    {
        Go(new ToFiveOverPool());
        Driver.See("Find an opponent");

        CancelSearchBeforeServerHandlesIt();

        Driver.WaitUntil(() => Driver.Shows("The match has been cancelled"));
        Driver.WaitUntil(() => OpponentSearch == null);
        Driver.Settle();
        Assert.Empty(ReadWorld(() => World.PoolRequests.ToList()));
    }

    /// <summary>Replaces the first of the club's six players by the last player of its squad.</summary>
    void ReplaceBestBatsman()
    {
        Driver.Tap("Line-up");
        Driver.See("Select 6 players");
        Driver.Settle();
        var lineup = Game.FindDeep<FiveOverLineupView>()!;
        Driver.Tap(lineup.Slots.First());
        var lastPlayer = lineup.Squad.Children.OfType<PlayingElevenRow>().MaxBy(row => row.ScreenArea.Top)!;
        Driver.Screen.RunGuarded(lastPlayer.Press);
        Driver.Tap("Save");
        Driver.WaitUntil(() => Game.FindDeep<FiveOverLineupView>() == null);
    }

    int GetBattingStars() => ReadWorld(() => (int)MathF.Round(World.FiveOverSides.StarsOf(OwnClub).Batting));

    /// <summary>Makes the first player of the line-up the best possible batsman.</summary>
    void AddBestBatsman() =>
        ChangeWorld(() =>
        {
            var firstPlayer = World.FiveOverSides.SideOf(OwnClub)[0];
            World.Cricketers.Edit(firstPlayer).BattingSeam = SkillPoints.PerLevel * SkillScale.Max;
        });

    /// <summary>The strength of the manager's club beside that of the opponent, which comes first.</summary>
    PoolSide OwnSide => Game.DescendantsAndSelf().OfType<PoolSide>().Last();

    [Fact]
    public void Pool_search_shows_that_the_club_is_weaker_without_its_best_batsman()
    {
        AddBestBatsman();
        StartSearch(Driver);
        WaitUntilLineupCanBeChanged();
        int starsWithHim = GetBattingStars();

        ReplaceBestBatsman();

        int starsWithoutHim = GetBattingStars();
        Assert.True(starsWithoutHim < starsWithHim);
        Driver.WaitUntil(() => OwnSide.FindDeep<DisciplineRating>()!.Stars == starsWithoutHim);
    }

    void WaitUntilLineupCanBeChanged()
    {
        Driver.WaitUntil(() => OpponentSearch?.LineupButton.IsVisible == true);
        Driver.Settle();
    }

    /// <summary>
    /// Presses the button that finds a match of any kind. After the first match, it searches the pool.
    /// </summary>
    void FindMatchInPool()
    {
        Game.Home.Patch(home => home.HasPlayedLadder = 1);
        Driver.Screen.RunGuarded(Game.Frame!.FindMatch);
        Driver.WaitUntil(() => OpponentSearch?.PlayButton.IsVisible == true);
        Driver.Settle();
    }

    [Fact]
    public void Pool_starts_a_match_in_which_the_manager_decides_every_ball()
    {
        Driver.Tap("Menu");
        Driver.Tap("5-over pool");
        Driver.Tap("Decide every ball");
        Driver.Settle();

        FindMatchInPool();
        Driver.Tap("Play");

        Driver.WaitUntil(() => Game.Match is { Match.Type: Match.Aimed });
        Driver.See("Selected: 11"); // such a match begins with the choice of the eleven
    }

    /// <summary>After five matches in an hour, the players have to rest.</summary>
    void TirePlayers() =>
        ChangeWorld(() =>
        {
            for (int i = 0; i < FiveOverPool.MatchesPerHour; i++)
                World.FiveOvers.Add(
                    new()
                    {
                        Kind = FiveOverPoolMatches.Kind,
                        HomeId = OwnClub.Id,
                        Status = MatchStatus.Ended,
                        OpenedAt = World.Clock.Unix,
                    }
                );
        });

    /// <summary>After several matches, the players have to rest, unless the manager watches a video.</summary>
    [Fact]
    public void Sponsor_video_ends_the_rest_of_tired_players()
    {
        const int VideoSeconds = 16;
        TirePlayers();
        Go(new ToFiveOverPool());
        Driver.See("Your players are back in");

        Driver.Tap("Play sooner");
        Driver.Wait(VideoSeconds);

        Driver.See("Great! Our players have returned");
        Driver.See("Find an opponent");
    }

    [Fact]
    public void Pool_ranking_shows_a_climb_and_links_to_the_managers_overtaken()
    {
        ClimbToFirstPlace(formerPlace: 20);
        string secondManager = ReadWorld(() => World.FiveOverPool.RankClubs(FiveOverPool.Week)[1].Manager.Name);

        Go(new ToFiveOverPool(ShowLeaderboardAnimation: true));
        Driver.See("Up 19 places");
        Driver.Tap(secondManager);

        Driver.WaitUntil(() => Game.Page is TeamController);
    }

    /// <summary>Gives the manager more wins than anybody else has.</summary>
    void ClimbToFirstPlace(int formerPlace) =>
        ChangeWorld(() =>
            World.Managers.Edit(Manager).FiveOverPool = new()
            {
                Days = [new() { Day = World.Clock.Today, Wins = 100 }],
                RankBefore = formerPlace,
            }
        );

    [Fact]
    public void Open_pool_page_shows_the_next_daily_goal_when_it_begins()
    {
        const int SecondsToNextGoal = 5;
        ChangeWorld(() => World.Managers.Edit(Manager).Goals.NextAt = World.Clock.Unix + SecondsToNextGoal);
        Go(new ToFiveOverPool());
        Driver.See("Next goal in");

        AdvanceTime(SecondsToNextGoal + 2);

        Driver.See("Daily goal");
    }

    /// <summary>Plays a match against another club up to a ball of the first innings, and leaves it.</summary>
    MatchViewPage LeaveMatchAfter(int overs, int balls)
    {
        const int BallsPerOver = 6;
        MatchViewPage page = null!;
        ChangeWorld(() =>
        {
            var opponent = World.Clubs.First(club => club != OwnClub);
            page = World.FiveOverMatches.Begin(
                World.FiveOverMatches.Start(FiveOverPoolMatches.Kind, Manager, opponent.Id)
            );
        });
        var savedMatch = Game.Matches.GetOrSaveMatch(new ToMatchScene(page.Match.Id), page);
        SampleMatch.PlayTo(savedMatch, (_, match) => match.FirstInnings.TotalBalls == overs * BallsPerOver + balls);
        return page;
    }

    [Fact]
    public void Unfinished_pool_match_shows_the_score_at_which_it_was_left()
    {
        var match = LeaveMatchAfter(overs: 3, balls: 1).Match;

        Go(new ToFiveOverPool());

        Driver.See("Play on");
        Driver.See($"v {match.AwayTeamName}");
        Driver.See(" after 3.1 overs");
    }
}
