namespace Vantrel.Server.Tests;

/// <summary>Tests that a single record that nobody can use any more doesn't hold up everybody else.</summary>
public sealed class DamagedRecordTests : ManagerTests
{
    const int UnknownId = 1_000_000;

    /// <summary>Two days of the world, in real time.</summary>
    static readonly TimeSpan twoDays = TimeSpan.FromMinutes(30);

    /// <summary>Without leagues, nobody can say when their next round begins, or when the season ends.</summary>
    [Fact]
    public void World_goes_on_when_a_task_cannot_say_when_it_is_due()
    {
        ChangeWorld(() =>
        {
            foreach (var league in World.Leagues.ToList())
                World.Leagues.Remove(league);
        });

        TestServer.Advance(twoDays);

        Assert.True(World.Calendar.Days > 0);
    }

    [Fact]
    public void Newcomers_find_a_league_when_another_application_fails()
    {
        ChangeWorld(() => World.LeagueApplications.Add(new() { ClubId = UnknownId, Level = Qualifiers.EntryLevel }));

        var game = SignUp();
        game.JoinLeague();

        Assert.NotEqual(0, World.Clubs[FindManager("Bob Ray").ClubId].LeagueId);
    }

    /// <summary>A match of an unknown kind can't even be called off.</summary>
    [Fact]
    public void Matches_are_played_when_another_one_fails()
    {
        ClubMatch match = null!;
        var opponent = SimilarClub;
        ChangeWorld(() =>
        {
            World.ClubMatches.Arrange("CHESS", OwnClub, opponent, World.Now);
            match = World.ClubMatches.Arrange(Friendlies.Kind, OwnClub, opponent, World.Now);
        });

        TestServer.Advance(twoDays);

        Assert.NotEqual(Match.CalledOff, match.Result);
        Assert.Equal(MatchStatus.Ended, match.Status);
    }

    /// <summary>Members earn points for their alliance with each match.</summary>
    [Fact]
    public void League_match_counts_when_its_rewards_fail()
    {
        ChangeWorld(() => World.AllianceMemberships.Add(new() { ManagerId = Manager.Id, AllianceId = UnknownId }));
        var match = World.MatchesOf(OwnClub.Id).Single(match => match.Round == 0);

        AdvanceToEndOf(match);

        Assert.NotEqual(Match.CalledOff, match.Result);
        var standing = World.Leagues[OwnClub.LeagueId].StandingOf(OwnClub.Id);
        Assert.Equal(1, standing.Played);
        Assert.Equal(match.WinnerId == OwnClub.Id, standing.Won == 1);
    }

    /// <summary>Rewards fail here because the matches already have statistics, which can't be added again.</summary>
    [Fact]
    public void Group_match_of_a_cup_counts_when_its_rewards_fail()
    {
        TestServer.Advance(twoDays / 2);
        var matches = World.Matches.Where(match => match.Kind == WorldCup.Kind).ToList();
        LetPeopleRunPyramid();
        ChangeWorld(() => matches.ForEach(match => World.MatchSheets.Add(new() { Id = match.Id })));

        AdvanceToEndOf(matches[0]);

        var standings = World.EntriesIn[World.CupRounds.CupOf(matches[0])!.Id].ConvertAll(entry => entry.Standing!);
        Assert.All(standings, standing => Assert.Equal(1, standing.Played));
        Assert.Equal(matches.Count(match => match.WinnerId != Match.NoTeam), standings.Sum(standing => standing.Won));
    }

    /// <summary>Without their standings, the results of alliances can't be recorded.</summary>
    [Fact]
    public void Alliance_earns_no_points_without_matches_when_their_results_fail()
    {
        StartNextDay();
        ChangeWorld(() =>
        {
            foreach (var entry in World.CupEntries.Where(entry => entry.Standing != null))
                World.CupEntries.Edit(entry).Standing = null;
        });

        TestServer.Advance(4 * twoDays);

        var matchDays = World.CupTies.Where(tie => World.Cups[tie.CupId].Kind == AllianceCup.Kind).ToList();
        Assert.Contains(matchDays, day => day.HomeWins > 0);
        Assert.All(matchDays, day => Assert.True(day.HomeWins + day.AwayWins <= World.MatchesOfTie[day.Id].Count));
    }

    /// <summary>
    /// Computer managers can't put players up for sale while the manager of a club is unknown.
    /// </summary>
    [Fact]
    public void Auctions_end_when_no_new_ones_can_begin()
    {
        TestServer.Advance(twoDays);
        ChangeWorld(() => World.Clubs.Add(new() { ManagerId = UnknownId, PlayerIds = [OwnClub.PlayerIds[0]] }));

        TestServer.Advance(2 * twoDays);

        Assert.DoesNotContain(World.Auctions, auction => auction.EndsAt < World.Now);
    }

    /// <summary>The matches of earlier seasons are removed when a new one begins.</summary>
    [Fact]
    public void Next_season_begins_without_old_matches_when_one_cannot_be_removed()
    {
        int season = World.Calendar.Season;
        ChangeWorld(() =>
        {
            World.Matches.Add(new() { HomeId = UnknownId, Status = MatchStatus.Ended });
            World.Matches.Add(
                new()
                {
                    HomeId = OwnClub.Id,
                    AwayId = SimilarClub.Id,
                    Status = MatchStatus.Ended,
                }
            );
        });

        TestServer.Advance(10.5 * twoDays);

        Assert.Equal(season + 1, World.Calendar.Season);
        Assert.DoesNotContain(World.Matches, match => match.Season < season);
    }

    /// <summary>A league without clubs holds up the rounds of all leagues.</summary>
    [Fact]
    public void Matches_that_could_not_be_played_are_called_off_when_the_next_season_begins()
    {
        int season = World.Calendar.Season;
        ChangeWorld(() => World.Leagues.Add(new() { Level = Qualifiers.EntryLevel }));

        TestServer.Advance(12 * twoDays);

        Assert.Equal(season + 1, World.Calendar.Season);
        var oldMatches = World.Matches.Where(match => match.IsInLeague && match.Season == season).ToList();
        Assert.Contains(oldMatches, match => match.IsCalledOff);
        Assert.All(oldMatches, match => Assert.Equal(MatchStatus.Ended, match.Status));
    }

    [Fact]
    public void Manager_can_play_on_when_a_message_cannot_be_shown()
    {
        ChangeWorld(() => World.PointsRequests.Add(new() { AskerId = UnknownId, AskedId = Manager.Id }));

        Assert.Equal(ResponseStatus.Success, Game.Send(ApiHelper.GetStadiumPage()).Status);
        Assert.Equal(OwnClub.Name, Game.GetDashboard().Team.Name);
    }
}
