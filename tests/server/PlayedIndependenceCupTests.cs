namespace Vantrel.Server.Tests;

/// <summary>
/// Tests how an Independence Cup is reported in which the manager's club has played with five teams, each in an edition
/// of its own.
/// </summary>
public sealed class PlayedIndependenceCupTests(PlayedIndependenceCup played) : IClassFixture<PlayedIndependenceCup>
{
    const int GroupMatches = 3;
    const int KnockoutRounds = 3;

    GameClient Game => played.Game;
    Club Club => played.OwnClub;

    IndependenceCupPage GetPage(CupEntry team) => Game.Send(ApiHelper.GetIndependenceCupData(team.Id)).Cup;

    /// <summary>The notice may say that "Our teams I and IV won", for example.</summary>
    [Fact]
    public void Results_of_all_teams_in_a_round_are_summed_up_in_one_notice() =>
        Assert.Matches(
            "^(None of our 5 teams|Our teams? [IV, and]+|All our 5 teams) won · Independence Cup, group match 1$",
            Assert.Single(played.NoticesAfterFirstRound)
        );

    /// <summary>
    /// A club plays with several teams. If none of them has won, the notice leads to no team in particular.
    /// </summary>
    [Fact]
    public void Notice_about_a_round_leads_to_a_team_that_has_won()
    {
        const int NoTeam = 0;
        int[] possibleIds =
            played.WinnersOfFirstRound.Count > 0 ? [.. played.WinnersOfFirstRound.Select(team => team.Id)] : [NoTeam];
        Assert.Contains(played.LinkedTeamId, possibleIds);
    }

    [Fact]
    public void List_of_latest_matches_has_one_for_each_team() =>
        Assert.Equal(played.Teams, played.TeamsInLatestMatches);

    /// <summary>
    /// The cup begins in groups of four. If a team went out there, its page still opens with the group when the cup is
    /// over. A ticket is the entry of one of the club's teams.
    /// </summary>
    [Fact]
    public void Page_shows_the_group_of_a_team_that_did_not_get_any_further()
    {
        foreach (var team in played.Teams)
        {
            var page = GetPage(team);
            // the group matches are rounds 0 to 2, and LostIn is the team's last round
            bool isOutInGroup = !team.IsStillIn && team.LostIn < GroupMatches;
            Assert.Equal(team.Id, page.ShownTicketId);
            Assert.Equal(isOutInGroup, page.IsGroupStageActive);
            Assert.Equal([3, 3, 3, 3], page.GroupTable.Select(row => row.MatchesPlayed));
        }
    }

    [Fact]
    public void Page_lists_all_matches_of_a_team()
    {
        foreach (var team in played.Teams)
        {
            bool hasWonCup = team.IsStillIn;
            // all others have played up to the round in which they were knocked out, which is counted from 0
            int matchCount = hasWonCup ? GroupMatches + KnockoutRounds : team.LostIn + 1;
            Assert.Equal(matchCount, GetPage(team).Matches.Count);
        }
    }

    /// <summary>
    /// A club can enter several teams, each with a ticket of its own. All but the first have the club's name with a
    /// number.
    /// </summary>
    [Fact]
    public void All_parts_of_the_page_use_the_same_name_for_a_team()
    {
        foreach (var team in played.Teams)
        {
            var page = GetPage(team);
            string name = page.RegisteredTickets.Single(ticket => ticket.TicketId == team.Id).TeamName;
            Assert.Equal(name, page.GroupTable.Single(row => row.TeamId == Club.Id).TeamName);
            Assert.All(page.Matches, match => Assert.Equal(name, match.SidesOf(Club.Id).Own.Name));
            Assert.All(page.Matches.Where(match => match.WinnerTeamId == Club.Id), match =>
                Assert.StartsWith($"{name} won", match.ResultMessage)
            );
        }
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

    internal new GameClient Game => base.Game;
    internal new Club OwnClub => base.OwnClub;
}
