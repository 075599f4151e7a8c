namespace Vantrel.Server.Tests;

/// <summary>
/// Tests how an Independence Cup is reported in which the manager's club has played with five teams, each in an edition
/// of its own.
/// </summary>
public sealed class PlayedIndependenceCupTests(PlayedIndependenceCup finishedCup) : IClassFixture<PlayedIndependenceCup>
{
    GameClient Game => finishedCup.Game;
    Club Club => finishedCup.OwnClub;
    World World => finishedCup.World;

    IndependenceCupPage GetPage(CupEntry team) => Game.Send(ApiHelper.GetIndependenceCupData(team.Id)).Cup;

    /// <summary>The notice may say that "Our teams I and IV won", for example.</summary>
    [Fact]
    public void Results_of_all_teams_in_a_round_are_summed_up_in_one_notice() =>
        Assert.Matches(
            "^(None of our 5 teams|Our teams? [IV, and]+|All 5 teams) won · Independence Cup, group match 1$",
            Assert.Single(finishedCup.NoticesAfterFirstRound)
        );

    /// <summary>The club plays with five teams, and some of them have won their first match.</summary>
    [Fact]
    public void Notice_about_a_round_leads_to_a_team_that_has_won()
    {
        var winnerIds = finishedCup.WinnersOfFirstRound.Select(team => team.Id);
        Assert.Contains(finishedCup.LinkedTeamId, winnerIds);
    }

    [Fact]
    public void List_of_latest_matches_has_one_for_each_team() =>
        Assert.Equal(finishedCup.Teams, finishedCup.TeamsInLatestMatches);

    /// <summary>The club has five teams in the cup, and each has a page of its own.</summary>
    [Fact]
    public void Page_shows_the_requested_team() =>
        Assert.All(finishedCup.Teams, team => Assert.Equal(team.Id, GetPage(team).ShownTicketId));

    [Fact]
    public void All_four_teams_of_a_group_play_three_group_matches() =>
        Assert.All(finishedCup.Teams, team =>
            Assert.Equal([3, 3, 3, 3], GetPage(team).GroupTable.Select(row => row.MatchesPlayed))
        );

    /// <summary>The cup begins with matches in groups. The best teams of each group then play knockout matches.</summary>
    [Fact]
    public void Page_opens_with_the_group_only_for_teams_that_were_knocked_out_there()
    {
        var teamsShownInGroup = finishedCup.Teams.Where(team => GetPage(team).IsGroupStageActive);

        Assert.Equal(finishedCup.TeamsKnockedOutInGroups, teamsShownInGroup);
    }

    /// <summary>A team plays one match in each round until it is knocked out.</summary>
    [Fact]
    public void Page_lists_all_matches_of_a_team() =>
        Assert.All(finishedCup.Teams, team =>
            Assert.Equal(PlayedIndependenceCup.CountRoundsPlayedBy(team), GetPage(team).Matches.Count)
        );

    /// <summary>The club plays with five teams in the cup.</summary>
    [Theory]
    [InlineData(0, "Leeds Lions")]
    [InlineData(1, "Leeds Lions II")]
    [InlineData(2, "Leeds Lions III")]
    [InlineData(3, "Leeds Lions IV")]
    [InlineData(4, "Leeds Lions V")]
    public void All_parts_of_a_teams_page_use_the_same_name_for_it(int teamIndex, string name)
    {
        var page = GetPage(finishedCup.Teams[teamIndex]);

        Assert.Equal(name, page.RegisteredTickets[teamIndex].TeamName);
        Assert.Equal(name, page.GroupTable.Single(row => row.TeamId == Club.Id).TeamName);
        Assert.All(page.Matches, match => Assert.Equal(name, match.SidesOf(Club.Id).Own.Name));
    }

    /// <summary>The club has played with five teams, and some of them got further than others.</summary>
    [Fact]
    public void Result_of_the_best_team_is_remembered()
    {
        var bestTeam = finishedCup.Teams.MaxBy(PlayedIndependenceCup.CountRoundsPlayedBy)!;
        string bestRound = World.CupRounds.NameOfLastRound(World.Cups[bestTeam.CupId], bestTeam);

        var results = finishedCup.Teams.Select(team =>
            World.CupRounds.DescribeLastResult(Club, IndependenceCup.Kind, World.Cups[team.CupId].Level)
        );

        Assert.All(results, result => Assert.Equal(bestRound, result));
    }

    /// <summary>The club's teams are called "Leeds Lions", "Leeds Lions II" and so on.</summary>
    [Fact]
    public void Result_of_a_match_names_the_team_that_has_won()
    {
        var wonMatches = finishedCup.Teams.SelectMany(team => GetPage(team).Matches).Where(HasWon).ToList();

        Assert.NotEmpty(wonMatches);
        Assert.All(wonMatches, match =>
        {
            string team = match.SidesOf(Club.Id).Own.Name;
            Assert.StartsWith($"{team} won by ", match.ResultMessage);
        });

        bool HasWon(Match match) => match.WinnerTeamId == Club.Id;
    }
}

/// <summary>An Independence Cup that has been played to the end, and what the manager saw after the first round.</summary>
public sealed class PlayedIndependenceCup : SeasonCupManagerTests
{
    internal readonly List<CupEntry> Teams,
        WinnersOfFirstRound,
        TeamsInLatestMatches;
    internal readonly List<string> NoticesAfterFirstRound;

    /// <summary>The ID of the team whose page the notice about the first round opens.</summary>
    internal readonly int LinkedTeamId;

    public PlayedIndependenceCup()
    {
        Teams = EnterIndependenceCupWithFiveTeams();
        PlayUntilIndependenceCupIsDrawn(Teams);
        // so that at least one of the five teams wins its first match
        ScaleSkills(1.3f);

        PlayUntil(() => Teams.TrueForAll(team => World.Cups[team.CupId].Round == 1), maxDays: 2);
        NoticesAfterFirstRound = [.. GetIndependenceCupNotices()];
        LinkedTeamId = World.Notices.UnreadOf(Manager, PageNames.IndependenceCup)[0].PageId;
        WinnersOfFirstRound = Teams.FindAll(team => team.Standing is { Won: 1 });
        TeamsInLatestMatches =
        [
            .. Game.Send(ApiHelper.GetMatchTracker())
                .Matches.Select(match => World.Matches[match.Id])
                .Where(match => match.Kind == IndependenceCup.Kind)
                .Select(match => World.CupRounds.EntryOf(match, OwnClub)!),
        ];

        PlayUntil(() => Teams.TrueForAll(team => World.Cups[team.CupId].IsOver), maxDays: 15);
    }

    internal List<CupEntry> TeamsKnockedOutInGroups
    {
        get
        {
            const int FirstKnockoutRound = 3; // rounds are counted from 0
            return Teams.FindAll(team => !team.IsStillIn && team.LostIn < FirstKnockoutRound);
        }
    }

    /// <summary>There are six rounds, counted from 0.</summary>
    internal static int CountRoundsPlayedBy(CupEntry team) => team.IsStillIn ? 6 : team.LostIn + 1;

    internal new GameClient Game => base.Game;
    internal new World World => base.World;
    internal new Club OwnClub => base.OwnClub;
}
