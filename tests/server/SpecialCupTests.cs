namespace Vantrel.Server.Tests;

/// <summary>
/// Tests the Coach Cup and the Jersey Cup, whose prizes aren't money. A ranking counts the runs that clubs score in
/// them during a season.
/// </summary>
public sealed class SpecialCupTests : TournamentManagerTests
{
    List<SpecialTournamentLeader> GetRanking() =>
        Game.Send(ApiHelper.GetSpecialTournamentLeaderboardData("")).Leaderboard1;

    /// <summary>Clubs can win only a limited amount of money in tournaments each season.</summary>
    [Fact]
    public void Special_cup_pays_coach_cards_even_after_the_limit_for_money()
    {
        QualifyForTournaments();
        long limit = Kind.MoneyLimitOf(AnnsClub);
        ChangeWorld(() => World.Bank.Pay(AnnsClub, limit, MoneyKind.Tournaments, "Won before"));
        int cardCountBefore = World.CoachCards.CardsOf(Ann).Count;

        var cup = Join("Coach Cup");
        PlayToEnd(cup);

        Assert.True(World.CoachCards.CardsOf(Ann).Count > cardCountBefore);
        Assert.Equal(limit, Kind.MoneyWonBy(AnnsClub));

        // a semi-finalist gets a popup with the cards, as if the manager had opened a kit. All others get a notice
        bool hasReachedSemiFinals = GetFinalPlace(cup) <= 3;
        bool hasPopup = Game.Send(ApiHelper.GetPopups())
            .PopupList.Exists(popup =>
                popup.Message.Contains("coach card") && popup.CupResult.ChestReward.CoachCards.Count > 0
            );
        bool hasNotice = World.Notices.NoticesOf(Ann).Exists(notice => notice.Message.Contains("coach card"));
        Assert.Equal(hasReachedSemiFinals, hasPopup);
        Assert.Equal(!hasReachedSemiFinals, hasNotice);
    }

    /// <summary>
    /// The Coach Cup is drawn every morning for ten days, and then the Jersey Cup for ten days. Nobody should have to
    /// wait longer than a day for a draw.
    /// </summary>
    [Fact]
    public void Only_the_special_cup_that_is_drawn_next_is_open()
    {
        QualifyForTournaments();

        long tenthDay = World.Calendar.SeasonStart + 9 * WorldClock.Day;
        long noonOfTenthDay = tenthDay + 12 * WorldClock.Hour;
        while (World.Now < noonOfTenthDay)
            TestServer.Advance(Day / 2);

        Assert.StartsWith("The Coach Cup opens in 2 hours", GetCard("Coach Cup").WhyNoEntry);
        var jerseyCup = Join("Jersey Cup");
        Assert.InRange(jerseyCup.DrawnAt, World.Now, World.Now + WorldClock.Day);
    }

    [Fact]
    public void Leader_of_the_special_cup_ranking_wins_a_jersey_at_season_end()
    {
        QualifyForTournaments();
        var cup = Join("Coach Cup");
        PlayToEnd(cup);
        Assert.Contains(GetRanking(), row => row.Team.Id == AnnsClub.Id);
        int jerseyCountBefore = CountJerseys();

        ChangeWorld(() => World.CupEntries.Edit(World.CupRounds.EntryOf(cup, AnnsClub)!).Runs = 5000);
        Assert.Equal(AnnsClub.Id, GetRanking()[0].Team.Id);
        Assert.Equal("5,000", GetRanking()[0].Value);
        AdvanceToNextSeason();

        Assert.Contains(World.Notices.NoticesOf(Ann), notice => notice.Message.StartsWith("No club scored more runs"));
        // the club may win a second jersey, because there is a ranking of hundreds, too
        Assert.InRange(CountJerseys(), jerseyCountBefore + 1, jerseyCountBefore + 2);
        Assert.Empty(GetRanking());

        int CountJerseys() => Ann.Scouting.GainsOf(ScoutRarity.Epic).Jerseys;
    }

    void AdvanceToNextSeason()
    {
        int season = World.Calendar.Season;
        while (World.Calendar.Season == season)
            TestServer.Advance(Day);
    }

    /// <summary>This cup begins in one season and ends in the next.</summary>
    [Fact]
    public void Runs_scored_in_special_cups_count_for_the_season_of_their_match()
    {
        QualifyForTournaments();
        while (World.Now < World.Seasons.End - 2 * WorldClock.Day)
            TestServer.Advance(Day / 2);
        AvoidPlayoffs();

        var cup = Join("Jersey Cup");
        PlayToEnd(cup);

        Assert.Equal(World.Calendar.Season - 1, cup.Season);
        var matches = World.Matches.Where(match => World.CupRounds.CupOf(match) == cup).ToList();
        var newSeasonMatches = matches.FindAll(match => match.StartsAt > World.Calendar.SeasonStart);
        Assert.InRange(newSeasonMatches.Count, 1, matches.Count - 1);

        var expectedRuns = new Dictionary<int, int>();
        foreach (var match in newSeasonMatches)
        foreach (int clubId in match.ClubIds)
            expectedRuns[clubId] = expectedRuns.GetValueOrDefault(clubId) + match.ScoreOf(clubId).Runs;
        Assert.Equal(expectedRuns, World.SpecialTournaments.Runs.ToDictionary(row => row.Club.Id, row => row.Total));
    }

    /// <summary>
    /// Swaps Ann's club with the last one in another league's table, which can't reach the playoffs. Cups are postponed
    /// for clubs in the playoffs.
    /// </summary>
    void AvoidPlayoffs()
    {
        var otherLeague = World.Pyramid.LeaguesOf(Pyramid.Divisions).First(league => league.Id != AnnsClub.LeagueId);
        ChangeWorld(() => World.LeaguePlaces.Swap(AnnsClub, World.Clubs[otherLeague.Table[^1].ClubId]));
    }
}
