namespace Vantrel.Server.Tests;

/// <summary>Tests what there is to see and to earn after a world cup in which the manager's club has done well.</summary>
public sealed class FinishedWorldCupTests(FinishedWorldCup finishedCup) : IClassFixture<FinishedWorldCup>
{
    World World => finishedCup.World;

    WorldCupMatchesData GetMatchesPage() => finishedCup.Game.Send(ApiHelper.GetWorldCupMatchesList());

    /// <summary>The prize for the place that the manager's club has reached.</summary>
    int Prize => WorldCup.PrizeOf(GetPlaceOf(finishedCup.OwnClub));

    int GetPlaceOf(Club club) =>
        CupRounds.FinalRankOf(finishedCup.Cup, World.CupRounds.EntryOf(finishedCup.Cup, club)!);

    [Fact]
    public void World_cup_has_three_match_days_in_groups_and_three_knockout_rounds()
    {
        string[] names = ["Match day 1", "Match day 2", "Match day 3", "Quarter-finals", "Semi-finals", "Final"];
        Assert.Equal(names, finishedCup.Days.MatchDayNames);
    }

    [Fact]
    public void Countdown_to_the_next_world_cup_is_hidden_until_the_final_has_begun() =>
        Assert.Equal([false, false, false, false, false, true], finishedCup.ShowsCountdownOnDay);

    /// <summary>The world cup of this fixture has been played to its end.</summary>
    [Fact]
    public void All_matches_of_the_world_cup_are_played()
    {
        // in each of the four groups, four clubs play against each other
        const int GroupMatches = 4 * 6;
        const int KnockoutMatches = 4 + 2 + 1;

        var matches = World.Matches.Where(match => match.Kind == WorldCup.Kind).ToList();

        Assert.Equal(GroupMatches + KnockoutMatches, matches.Count);
        Assert.All(matches, match => Assert.Equal(MatchStatus.Ended, match.Status));
    }

    [Fact]
    public void World_cup_page_shows_the_matches_of_the_knockout_rounds()
    {
        var knockouts = GetMatchesPage().Knockouts;

        Assert.Equal(4, knockouts.QuarterFinals.Count);
        Assert.Equal(2, knockouts.SemiFinals.Count);
        Assert.Single(knockouts.Finals);
    }

    [Fact]
    public void Winner_of_the_final_holds_the_world_cup()
    {
        int winner = finishedCup.Cup.WinnerId;
        var page = GetMatchesPage();

        Assert.Equal(winner, page.Knockouts.Finals[0].WinnerTeamId);
        Assert.Equal(winner, page.Holder.Id);
        Assert.Contains("world_cup", World.ClubBooks[winner].Trophies);
    }

    /// <summary>In a group of four, each club plays against the three others.</summary>
    [Fact]
    public void World_cup_page_shows_the_groups_with_all_their_matches()
    {
        var groups = finishedCup.Game.Send(ApiHelper.GetWorldCupGroupsData()).Groups;

        Assert.NotEmpty(groups);
        Assert.All(groups, group =>
        {
            Assert.Equal(4, group.Teams.Count);
            Assert.Equal(6, group.Matches.Count);
            Assert.Equal(3, group.Teams[0].MatchesPlayed);
        });
    }

    [Theory]
    [InlineData("We start the world cup against")]
    [InlineData("We got through our group in the world cup, and now play")]
    public void Manager_is_told_about_the_next_opponents_of_the_club(string beginning) =>
        Assert.Contains(World.Notices.NoticesOf(finishedCup.Manager), notice => notice.Message.StartsWith(beginning));

    /// <summary>The manager's club has by far the best players, so it is among the first three of the cup.</summary>
    [Fact]
    public void Club_with_the_best_players_earns_the_prize_for_one_of_the_first_places()
    {
        var clubWithBestPlayers = finishedCup.OwnClub;

        int place = GetPlaceOf(clubWithBestPlayers);
        var prize = Assert.Single(ListPrizesOf(clubWithBestPlayers));

        Assert.InRange(place, 1, 3);
        Assert.Equal(WorldCup.PrizeOf(place), prize.Amount);
    }

    IEnumerable<Payment> ListPrizesOf(Club club) =>
        World.Bank.PaymentsOf(club, PaymentCurrency.Money).Where(payment => payment.Category == MoneyKind.Cups);

    [Fact]
    public void Popup_and_finances_show_the_prize_of_the_world_cup()
    {
        var popup = World.Popups.DuePopupsOf(finishedCup.Manager).Single(popup => popup.Type == PopupKind.CupEnd);
        Assert.Equal(Prize, popup.Money);

        var income = finishedCup.Game.Send(ApiHelper.GetFinancesPage()).Finances.Income;
        Assert.Equal(Prize, income.Single(line => line.Title == MoneyKind.Cups).InSeason);
    }

    /// <summary>The manager has joined a group on each day, but chosen no players for it.</summary>
    [Fact]
    public void Fantasy_league_refunds_the_fees_of_a_manager_without_players() =>
        Assert.Equal(WorldCupManagerTests.InitialGlintcoins, finishedCup.Manager.Glintcoins);
}

/// <summary>
/// A world cup that has been played to the end. The manager's club has taken part with the best players of all, and the
/// server was restarted on each match day.
/// </summary>
public sealed class FinishedWorldCup : WorldCupManagerTests
{
    /// <summary>For each match day: whether the countdown to the next cup was shown once the matches had begun.</summary>
    internal readonly List<bool> ShowsCountdownOnDay = [];

    public FinishedWorldCup()
    {
        JoinFirstDivisionWithBestPlayers();
        for (int day = StartNextMatchDay(); !Cup.IsOver; day = StartNextMatchDay())
        {
            Game.ExpectSuccess(ApiHelper.JoinFantasyGroup(day));
            RestartServer();
            while (Days.DaysBegun < Days.MatchDayIds.Count)
                AdvanceWorld(hours: 1);
            ShowsCountdownOnDay.Add(Days.TimeToNextCup > 0);
        }
    }

    internal new GameClient Game => base.Game;
    internal new World World => base.World;
    internal new Manager Manager => base.Manager;
    internal new Club OwnClub => base.OwnClub;
    internal new FantasyLeagueData Days => base.Days;
    internal new Cup Cup => base.Cup;

    void RestartServer()
    {
        TestServer.Stop();
        TestServer.Start();
        TestServer.Advance(TimeSpan.FromSeconds(1));
    }

    void JoinFirstDivisionWithBestPlayers() =>
        ChangeWorld(() =>
        {
            var replacedClub = World.LeaguePlaces.ReplaceableClubs(World.Pyramid.LeaguesOf(1)[0])[0];
            World.Clubs.Edit(OwnClub).LeagueId = 0;
            World.LeaguePlaces.Replace(replacedClub, OwnClub);
            // the others become so weak that the club can't lose by bad luck
            var ownPlayers = World.PlayersOf(OwnClub);
            foreach (var player in World.Cricketers.ToList())
                World.Cricketers.Edit(player).ScaleSkills(ownPlayers.Contains(player) ? 12 : .2f);
        });
}

/// <summary>A class of its own, so that this long test runs at the same time as others.</summary>
public sealed class NextWorldCupTests : WorldCupManagerTests
{
    [Fact]
    public void World_cup_returns_next_season()
    {
        PlayWorldCup();
        int season = World.Calendar.Season;

        WaitUntilNextWorldCupIsDrawn();

        Assert.Equal(season + 1, World.Calendar.Season);
        Assert.Equal(["Match day 1"], Days.MatchDayNames);
    }

    void PlayWorldCup()
    {
        StartNextMatchDay();
        while (!Cup.IsOver)
            StartNextMatchDay();
    }

    void WaitUntilNextWorldCupIsDrawn()
    {
        const int DaysInSeason = 12;
        for (int days = 0; days < DaysInSeason && Cup.IsOver; days++)
            AdvanceWorld(hours: 24);
    }
}

/// <summary>Base class for tests of the world cup, and of the fantasy league that belongs to it.</summary>
public abstract class WorldCupManagerTests : ManagerTests
{
    /// <summary>The manager's Glintcoins before the cup.</summary>
    internal const int InitialGlintcoins = 100;

    protected WorldCupManagerTests() => SetGlintcoins(InitialGlintcoins);

    private protected FantasyLeagueData Days => Game.Send(ApiHelper.GetFantasyMatchDays());

    private protected Cup Cup => World.FantasyLeague.Cup!;

    /// <summary>Lets hours pass on the world's clock, on which a day takes 15 real minutes.</summary>
    private protected void AdvanceWorld(double hours) => TestServer.Advance(hours / 24 * TimeSpan.FromMinutes(15));

    /// <summary>
    /// Advances the world until players can be chosen for another match day, or until the cup is over.
    /// </summary>
    /// <returns>The ID of the latest match day.</returns>
    private protected int StartNextMatchDay()
    {
        const int MaxHours = 24 * 4;
        int daysBefore = Days.MatchDayIds.Count;
        for (int hours = 0; hours < MaxHours; hours++)
        {
            bool hasNextDay = Days.MatchDayIds.Count > daysBefore;
            if (hasNextDay || World.FantasyLeague.Cup is { IsOver: true })
                break;
            AdvanceWorld(hours: 1);
        }
        return Days.MatchDayIds[^1];
    }
}
