namespace Vantrel.Server.Tests;

/// <summary>Tests what pages tell the manager between the draw of the Challenger Cup and its first match.</summary>
public sealed class DrawnChallengerCupTests(DrawnChallengerCup drawnCup) : IClassFixture<DrawnChallengerCup>
{
    GameClient Game => drawnCup.Game;

    /// <summary>
    /// The cup is for 128 clubs, half of which are knocked out in each round, so it takes seven rounds.
    /// </summary>
    [Fact]
    public void Challenger_Cup_page_shows_the_first_match_after_the_draw()
    {
        var page = Game.Send(ApiHelper.GetChallengerCup());

        Assert.Equal(7, page.RoundCount);
        Assert.Equal(0, page.MatchesWon);
        Assert.Equal("", page.WhyNoMatch);
        Assert.Equal("Challenger Cup, round of 128", page.NextMatch.Occasion);
    }

    [Fact]
    public void Tournament_list_counts_down_to_the_first_match_of_the_Challenger_Cup()
    {
        // the Challenger Cup comes first in the list
        var card = Game.Send(ApiHelper.GetTournaments()).TournamentCards[0];

        Assert.Equal("We play in", card.CustomMessage);
        Assert.Equal(Game.Send(ApiHelper.GetChallengerCup()).NextMatch.TimeLeft, card.TimeLeft);
    }

    /// <summary>The club has entered the cup, whose first round has just been drawn.</summary>
    [Fact]
    public void Manager_is_notified_of_the_first_opponent_in_the_Challenger_Cup()
    {
        var notices = Game.Send(ApiHelper.GetNotifications(offset: 0)).Notifications;

        Assert.Contains(notices, notice => notice.Message.StartsWith("We start the Challenger Cup against"));
    }

    [Fact]
    public void Challenger_Cup_page_shows_no_result_before_the_first_match()
    {
        var page = Game.Send(ApiHelper.GetChallengerCup());
        Assert.Equal("", page.LastResult);
    }

    /// <summary>The finals are the matches of the last eight clubs.</summary>
    [Fact]
    public void Finals_of_the_Challenger_Cup_are_hidden_before_the_first_match()
    {
        var page = Game.Send(ApiHelper.GetTournament(TournamentCards.ChallengerCupId));
        Assert.False(page.ShowFinalsTab);
    }
}

/// <summary>A world in which the manager's club is about to play its first match in the Challenger Cup.</summary>
public sealed class DrawnChallengerCup : SeasonCupManagerTests
{
    public DrawnChallengerCup() => BeginChallengerCup();

    internal new GameClient Game => base.Game;
}
