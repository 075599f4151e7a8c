namespace Vantrel.Server.Tests;

/// <summary>
/// Tests how a new club rises through the qualifiers. The tests share the club, because they only read.
/// </summary>
public sealed class QualifiedClubTests(QualifiedClub club) : IClassFixture<QualifiedClub>
{
    /// <summary>In each of the two divisions, the club was only promoted at the second attempt.</summary>
    [Fact]
    public void New_club_rises_from_Division_IX_through_Division_VIII_to_Division_VII()
    {
        Assert.Equal([9, 9, 8, 8], club.Leagues.Select(league => league.Division));
        Assert.Equal(7, club.NewDivision);
    }

    /// <summary>Newcomers play on level 1, and Division VIII consists of the levels 2 and 3.</summary>
    [Fact]
    public void Club_that_is_not_promoted_on_level_2_continues_on_level_3() =>
        Assert.Equal([1, 1, 2, 3], club.Leagues.Select(league => league.Level));

    /// <summary>The club came last in its first and third league, and won the others.</summary>
    [Fact]
    public void Manager_is_told_after_each_league_whether_the_club_is_promoted()
    {
        string[] headings = ["Another try", "Welcome to Division VIII", "Another try", "Welcome to Division VII"];
        Assert.Equal(headings, club.News.Select(outcome => outcome.Heading));
    }

    [Fact]
    public void Only_promotions_are_rewarded()
    {
        Assert.Equal([false, true, false, true], club.News.Select(HasReward));

        static bool HasReward(LeagueOutcomePopupData outcome) =>
            outcome is { HasContents: true, Money: > 0, Reputation: > 0 };
    }

    /// <summary>The club has taken the place of another one, whose season had already begun.</summary>
    [Fact]
    public void Qualified_club_joins_its_division_in_mid_season()
    {
        Assert.False(club.IsStillInQualifiers);
        Assert.True(club.HasJoinedInMidSeason);
    }

    /// <summary>Players get tired in matches, and the leagues of newcomers are played in quick succession.</summary>
    [Fact]
    public void Qualifiers_do_not_wear_the_players_out() =>
        Assert.All(club.Leagues, league => Assert.True(league.AverageFitness > 2500));

    /// <summary>The season of the next league may have begun long ago, so home doesn't announce a new season.</summary>
    [Fact]
    public void Home_page_says_after_the_last_match_that_the_club_will_join_another_league() =>
        Assert.All(club.Leagues, league => Assert.EndsWith("We join our next league in", league.NoMatchText));

    [Fact]
    public void Promoted_clubs_do_not_meet_those_that_stayed_behind() =>
        Assert.All(club.Leagues, league => Assert.Empty(league.SeparatedClubsMetAgain));
}

/// <summary>A league of the qualifiers in which the club has played.</summary>
/// <param name="AverageFitness">The fitness of the club's players at the end.</param>
/// <param name="NoMatchText">What the home page showed after the last match.</param>
/// <param name="SeparatedClubsMetAgain">The clubs in the next league that should play elsewhere, because only they or
/// only the manager's club was promoted.</param>
sealed record FinishedLeague(
    int Division,
    int Level,
    double AverageFitness,
    string NoMatchText,
    List<int> SeparatedClubsMetAgain
);

/// <summary>A new club that has played in the qualifiers until it was promoted to Division VII.</summary>
public sealed class QualifiedClub : ManagerTests
{
    internal readonly List<FinishedLeague> Leagues = [];
    internal readonly int NewDivision;
    internal readonly bool IsStillInQualifiers,
        HasJoinedInMidSeason;
    internal readonly List<LeagueOutcomePopupData> News;

    public QualifiedClub()
    {
        foreach (bool isPromoted in new[] { false, true, false, true })
            Leagues.Add(FinishLeague(isPromoted));

        NewDivision = World.Leagues[OwnClub.LeagueId].Division;
        IsStillInQualifiers = Game.Send(ApiHelper.SkipLevelUpFeedback()).CurrentUserData.LeagueQualificationPending;
        HasJoinedInMidSeason = Game.GetDashboard().HasJoinedLeagueInMidSeason;
        News = Game.Send(ApiHelper.GetPopups())
            .PopupList.FindAll(popup => popup.Type == PopupKind.LeagueChange)
            .ConvertAll(popup => popup.LeagueOutcome);
    }

    /// <summary>
    /// Plays the club's league to the end, lets the club come first or last, and waits until it has joined its next
    /// league.
    /// </summary>
    FinishedLeague FinishLeague(bool isPromoted)
    {
        var league = World.Leagues[OwnClub.LeagueId];
        while (!league.IsOver)
            TestServer.Advance(TimeSpan.FromMinutes(1));
        double averageFitness = World.PlayersOf(OwnClub).Average(player => player.Fitness);
        string noMatchText = Game.GetDashboard().NoMatchText;

        MoveClubToEndOfTable(league, isFirst: isPromoted);
        while (OwnClub.LeagueId == league.Id || OwnClub.LeagueId == 0)
            TestServer.Advance(TimeSpan.FromMinutes(1));

        int promotedCount = ClubRules.GetPromotedCount(league.Level);
        var separatedClubs = isPromoted ? league.Table.Skip(promotedCount) : league.Table.Take(promotedCount);
        var clubsInNewLeague = World.Leagues[OwnClub.LeagueId].Table.Select(standing => standing.ClubId);
        var metAgain = separatedClubs.Select(standing => standing.ClubId).Intersect(clubsInNewLeague);
        return new(league.Division, league.Level, averageFitness, noMatchText, [.. metAgain]);
    }

    void MoveClubToEndOfTable(ClubLeague league, bool isFirst) =>
        ChangeWorld(() =>
        {
            var table = World.Leagues.Edit(league).Table;
            var standing = league.StandingOf(OwnClub.Id);
            table.Remove(standing);
            table.Insert(isFirst ? 0 : table.Count, standing);
        });
}
