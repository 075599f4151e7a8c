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
    public void Jersey_Cup_opens_after_the_last_draw_of_the_Coach_Cup()
    {
        QualifyForTournaments();

        AdvanceToNoonAfterLastDrawOfCoachCup();

        Assert.StartsWith("The Coach Cup opens in", GetCard("Coach Cup").WhyNoEntry);
        var jerseyCup = Join("Jersey Cup");
        Assert.InRange(jerseyCup.DrawnAt, World.Now, World.Now + WorldClock.Day);
    }

    /// <summary>
    /// The Coach Cup is closed for ten days of the world, which take two and a half hours. The page rounds this down.
    /// </summary>
    [Fact]
    public void Closed_special_cup_says_how_long_it_stays_closed()
    {
        QualifyForTournaments();

        AdvanceToNoonAfterLastDrawOfCoachCup();

        Assert.StartsWith("The Coach Cup opens in 2 hours", GetCard("Coach Cup").WhyNoEntry);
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
        SetRunsOfAnnsClub(cup, runs);
    }

    void SetRunsOfAnnsClub(Cup cup, int runs) =>
        ChangeWorld(() =>
        {
            var entry = World.CupEntries.Edit(World.CupRounds.EntryOf(cup, AnnsClub)!);
            entry.Runs = runs;
            entry.Hundreds = 0;
        });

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

    /// <summary>The ranking counts the runs that clubs score in special cups. A jersey recruits a young player.</summary>
    [Fact]
    public void Leader_of_the_special_cup_ranking_wins_a_jersey_at_season_end()
    {
        ScoreRunsInCoachCup(5000);
        int jerseysBefore = Ann.Scouting.Epic.Jerseys;

        BeginNextSeason();

        Assert.Equal(jerseysBefore + 1, Ann.Scouting.Epic.Jerseys);
        Assert.Contains(World.Notices.NoticesOf(Ann), notice => notice.Message.StartsWith("No club scored more runs"));
    }

    /// <summary>The ranking counts the runs that clubs score in special cups during a season.</summary>
    [Fact]
    public void Special_cup_ranking_is_empty_when_a_season_begins()
    {
        ScoreRunsInCoachCup(5000);

        BeginNextSeason();

        Assert.Empty(GetRanking());
    }

    void BeginNextSeason() => ChangeWorld(World.Seasons.Run);

    /// <summary>A cup can begin in one season and end in the next, which has a ranking of its own.</summary>
    [Fact]
    public void Special_cup_ranking_counts_only_the_runs_of_matches_in_the_new_season()
    {
        QualifyForTournaments();
        var cup = Join("Coach Cup");
        WaitForDraw(cup);
        StrengthenOpponents(cup); // once Ann's club is out, the cup doesn't wait for its league matches
        SetRunsOfAnnsClub(cup, 5000); // in the old season

        BeginNextSeason();
        PlayToEnd(cup);

        var runsInRanking = World.SpecialTournaments.Runs.ToDictionary(row => row.Club.Id, row => row.Total);
        Assert.Equal(CountRunsOfClubs(cup), runsInRanking);
    }

    /// <summary>Adds up the runs that each club has scored in the matches of a cup.</summary>
    Dictionary<int, int> CountRunsOfClubs(Cup cup) =>
        World
            .Matches.Where(match => World.CupRounds.CupOf(match) == cup)
            .SelectMany(match => match.ClubIds.Select(clubId => (ClubId: clubId, match.ScoreOf(clubId).Runs)))
            .GroupBy(score => score.ClubId)
            .ToDictionary(scores => scores.Key, scores => scores.Sum(score => score.Runs));
}
