namespace Vantrel.Core.Tests;

public class MatchRecordTests
{
    [Fact]
    public void A_match_survives_the_way_to_the_server_and_back()
    {
        var match = new Match { id = 7, first_innings = { started = true, total_runs = 45 } };
        match.first_innings.batting_score_card.Add(new() { player_id = 3, runs_scored = 45, bat_power = 4.5f });
        match.events.Add(new() { id = 5_000_000_000, event_type = "runs", runs = 4 });

        var read = Json.createFromJSON<Match>(((object)match).encodeToJSON());

        Assert.Equal(45, read.getCurrentInnings().total_runs);
        Assert.Equal(4.5f, read.first_innings.batting_score_card[0].bat_power);
        Assert.Equal(5_000_000_000, read.events[0].id);
        Assert.Equal(-1, read.events[0].over);
        Assert.Equal(12, read.batting_runs_scored_in_first_f5.Count);
    }
}
