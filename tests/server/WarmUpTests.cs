namespace Vantrel.Server.Tests;

/// <summary>Tests the warm-up cup, in which new managers practise before their first league match.</summary>
public sealed class WarmUpTests : ManagerTests
{
    WarmUpPage GetPage() => Game.Send(ApiHelper.GetWarmUpPage());

    /// <summary>Plays a match on the ladder, which opens the warm-up cup.</summary>
    void PlayMatchThatOpensCup()
    {
        int id = FiveOverGame.StartMatch();
        FiveOverGame.ReportResult(id, FiveOverGame.PlayMatch(id));
    }

    /// <summary>New managers can practise in this cup once they have played a match.</summary>
    [Fact]
    public void Warm_up_cup_opens_after_the_first_match()
    {
        Assert.Null(GetPage().Opponent);

        PlayMatchThatOpensCup();

        Assert.NotNull(GetPage().Opponent);
        var task = Assert.Single(Game.GetDashboard().Tasks, task => task.PageName == PageNames.WarmUp);
        Assert.EndsWith("quarter-final", task.Title);
    }

    MatchSummaryData PlayCupMatch()
    {
        var page = Game.Send(ApiHelper.StartWarmUpMatch());
        return FiveOverGame.ReportResult(page.Match.Id, FiveOverGame.PlayMatch(page));
    }

    /// <summary>The club is so good that it wins every match.</summary>
    [Fact]
    public void Warm_up_cup_is_won_in_three_rounds()
    {
        PlayMatchThatOpensCup();
        ScaleSkills(20);

        MatchSummaryData[] matches = [PlayCupMatch(), PlayCupMatch(), PlayCupMatch()];

        // the game knows the first round by this misspelt name
        Assert.Equal(["QUATERFINAL", "SEMIFINAL", "FINAL"], matches.Select(match => match.Consequences.Round));
        Assert.Equal([20_000, 30_000, 50_000], matches.Select(match => match.MoneyWon));
        Assert.Equal(3, GetPage().RoundsWon);
    }

    [Fact]
    public void Warm_up_cup_closes_when_the_manager_has_won_it()
    {
        PlayMatchThatOpensCup();
        Assert.Contains(Game.GetDashboard().Tasks, task => task.PageName == PageNames.WarmUp);

        ChangeWorld(() => World.Managers.Edit(Manager).WarmUp.Won = WarmUpMatches.RoundCount);

        Assert.Null(GetPage().Opponent);
        Assert.Equal("ERROR", Game.Send(ApiHelper.StartWarmUpMatch()).Status);
        Assert.DoesNotContain(Game.GetDashboard().Tasks, task => task.PageName == PageNames.WarmUp);
    }

    [Fact]
    public void Lost_match_of_the_warm_up_cup_is_replayed_against_the_same_opponent()
    {
        PlayMatchThatOpensCup();
        var opponent = GetPage().Opponent!;
        ChangeWorld(() =>
        {
            foreach (var player in World.PlayersOf(World.Clubs[opponent.Id]))
                World.Cricketers.Edit(player).ScaleSkills(20);
        });

        var match = PlayCupMatch();

        Assert.False(match.IsMatchWinner);
        Assert.Equal(opponent.Name, match.Match.AwayTeamName);
        Assert.Equal(0, GetPage().RoundsWon);
        Assert.Equal(opponent.Id, GetPage().Opponent!.Id);
    }

    /// <summary>The game repeats a request if the response was lost.</summary>
    [Fact]
    public void Repeated_request_for_a_warm_up_match_returns_the_same_match()
    {
        PlayMatchThatOpensCup();

        int matchId = Game.Send(ApiHelper.StartWarmUpMatch()).Match.Id;

        Assert.Equal(matchId, Game.Send(ApiHelper.StartWarmUpMatch()).Match.Id);
    }

    /// <summary>In their first match ever, the server helps managers: their side can't lose a wicket.</summary>
    [Fact]
    public void Warm_up_cup_gives_no_help_after_the_first_match()
    {
        PlayMatchThatOpensCup();
        int matchId = Game.Send(ApiHelper.StartWarmUpMatch()).Match.Id;

        // the same match with several seeds, since a side may be lucky in one of them
        var lostWickets = Enumerable.Range(1, 9).Select(seed => CountLostWickets(matchId, seed));

        Assert.Contains(lostWickets, count => count > 0);
    }

    /// <summary>Simulates a match, and returns how many wickets the manager's side has lost.</summary>
    int CountLostWickets(int matchId, int seed)
    {
        var page = World.PlayedMatches[matchId].LoadBeginning();
        page.Seed = seed;
        return SimulatedMatch.Of(page).Match.InningsOf(home: true).Own.TotalWickets;
    }
}
