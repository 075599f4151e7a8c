namespace Vantrel.Server.Tests;

/// <summary>
/// Tests the Coach Cup and the Jersey Cup, whose prizes aren't money. A ranking counts the runs that clubs score in
/// them during a season.
/// </summary>
public sealed class SpecialCupTests : TournamentManagerTests
{
    List<SpecialTournamentLeader> GetRanking() =>
        Game.Send(ApiHelper.GetSpecialTournamentLeaderboardData("")).Leaderboard1;

    /// <summary>Plays the Coach Cup after multiplying the skills of all players in Ann's club.</summary>
    void PlayCoachCup(float skillFactor)
    {
        ScaleSkillsOfAnnsClub(skillFactor);
        PlayToEnd(Join("Coach Cup"));
    }

    /// <summary>Clubs can win only a limited amount of money in tournaments each season.</summary>
    [Fact]
    public void Special_cup_pays_coach_cards_even_after_the_limit_for_money()
    {
        QualifyForTournaments();
        long limit = Kind.MoneyLimitOf(AnnsClub);
        ChangeWorld(() => World.Bank.Pay(AnnsClub, limit, MoneyKind.Tournaments, "Won before"));
        Assert.Empty(World.CoachCards.CardsOf(Ann));

        PlayCoachCup(skillFactor: 20);

        Assert.NotEmpty(World.CoachCards.CardsOf(Ann));
        Assert.Equal(limit, Kind.MoneyWonBy(AnnsClub));
    }

    bool HasPopupWithCoachCards() =>
        Game.Send(ApiHelper.GetPopups())
            .PopupList.Exists(popup =>
                popup.Message.Contains("coach card") && popup.CupResult.ChestReward.CoachCards.Count > 0
            );

    bool HasNoticeAboutCoachCards() =>
        World.Notices.NoticesOf(Ann).Exists(notice => notice.Message.Contains("coach card"));

    /// <summary>
    /// The club is so good that it wins every match. The popup presents the cards as if the manager had opened a kit.
    /// </summary>
    [Fact]
    public void Winner_of_the_Coach_Cup_gets_a_popup_with_the_coach_cards()
    {
        QualifyForTournaments();

        PlayCoachCup(skillFactor: 20);

        Assert.True(HasPopupWithCoachCards());
        Assert.False(HasNoticeAboutCoachCards());
    }

    /// <summary>
    /// The club is so weak that it loses its first match. Popups are only for clubs that reach the semi-finals.
    /// </summary>
    [Fact]
    public void Loser_of_a_quarter_final_of_the_Coach_Cup_gets_a_notice_about_the_coach_cards()
    {
        QualifyForTournaments();

        PlayCoachCup(skillFactor: .05f);

        Assert.False(HasPopupWithCoachCards());
        Assert.True(HasNoticeAboutCoachCards());
    }

    /// <summary>The Coach Cup is drawn every morning for ten days, and then the Jersey Cup for ten days.</summary>
    [Fact]
    public void Only_the_special_cup_that_is_drawn_next_is_open()
    {
        QualifyForTournaments();

        AdvanceToNoonAfterLastDrawOfCoachCup();

        // ten days of the world pass in two and a half real hours, of which the page shows the whole ones
        Assert.StartsWith("The Coach Cup opens in 2 hours", GetCard("Coach Cup").WhyNoEntry);
        var jerseyCup = Join("Jersey Cup");
        Assert.InRange(jerseyCup.DrawnAt, World.Now, World.Now + WorldClock.Day);
    }

    void AdvanceToNoonAfterLastDrawOfCoachCup()
    {
        long tenthDay = World.Calendar.SeasonStart + 9 * WorldClock.Day;
        AdvanceTo(tenthDay + 12 * WorldClock.Hour);
    }

    void AdvanceTo(long worldTime)
    {
        while (World.Now < worldTime)
            TestServer.Advance(Day / 2);
    }

    /// <summary>Lets Ann's club play the Coach Cup, and changes its runs in that cup. It has scored no hundreds.</summary>
    void ScoreRunsInCoachCup(int runs)
    {
        QualifyForTournaments();
        var cup = Join("Coach Cup");
        PlayToEnd(cup);
        Assert.Contains(GetRanking(), row => row.Team.Id == AnnsClub.Id);
        ChangeWorld(() =>
        {
            var entry = World.CupEntries.Edit(World.CupRounds.EntryOf(cup, AnnsClub)!);
            entry.Runs = runs;
            entry.Hundreds = 0;
        });
    }

    /// <summary>
    /// The Coach Cup is a special cup. A ranking counts the runs that clubs score in these cups during a season.
    /// </summary>
    [Fact]
    public void Club_with_the_most_runs_leads_the_special_cup_ranking()
    {
        ScoreRunsInCoachCup(5000);

        var leader = GetRanking()[0];

        Assert.Equal(AnnsClub.Id, leader.Team.Id);
        Assert.Equal("5,000", leader.Value);
    }

    /// <summary>
    /// The ranking counts the runs that clubs score in special cups during a season. A jersey recruits a young player.
    /// </summary>
    [Fact]
    public void Leader_of_the_special_cup_ranking_wins_a_jersey_at_season_end()
    {
        ScoreRunsInCoachCup(5000);
        int jerseysBefore = Ann.Scouting.GainsOf(ScoutRarity.Epic).Jerseys;

        AdvanceToNextSeason();

        Assert.Equal(jerseysBefore + 1, Ann.Scouting.GainsOf(ScoutRarity.Epic).Jerseys);
        Assert.Contains(World.Notices.NoticesOf(Ann), notice => notice.Message.StartsWith("No club scored more runs"));
        Assert.Empty(GetRanking());
    }

    void AdvanceToNextSeason()
    {
        int season = World.Calendar.Season;
        while (World.Calendar.Season == season)
            TestServer.Advance(Day);
    }

    /// <summary>The cup begins at the end of a season, and ends in the next, which has a ranking of its own.</summary>
    [Fact]
    public void Special_cup_ranking_counts_only_the_runs_of_matches_in_the_new_season()
    {
        var matches = PlayCupAcrossSeasons();
        var matchesInNewSeason = matches.FindAll(match => match.StartsAt > World.Calendar.SeasonStart);
        Assert.InRange(matchesInNewSeason.Count, 1, matches.Count - 1);

        var runsInRanking = World.SpecialTournaments.Runs.ToDictionary(row => row.Club.Id, row => row.Total);

        Assert.Equal(CountRunsOfClubs(matchesInNewSeason), runsInRanking);
    }

    /// <summary>Plays a special cup that begins two days before the end of a season, and returns its matches.</summary>
    List<ClubMatch> PlayCupAcrossSeasons()
    {
        QualifyForTournaments();
        AdvanceTo(World.Seasons.End - 2 * WorldClock.Day);
        AvoidPlayoffs(); // they would postpone the cup
        var cup = Join("Jersey Cup");
        PlayToEnd(cup);
        return [.. World.Matches.Where(match => World.CupRounds.CupOf(match) == cup)];
    }

    static Dictionary<int, int> CountRunsOfClubs(List<ClubMatch> matches) =>
        matches
            .SelectMany(match => match.ClubIds.Select(clubId => (ClubId: clubId, match.ScoreOf(clubId).Runs)))
            .GroupBy(score => score.ClubId)
            .ToDictionary(scores => scores.Key, scores => scores.Sum(score => score.Runs));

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
