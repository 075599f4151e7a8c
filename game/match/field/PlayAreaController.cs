namespace Vantrel.Game;

/// <summary>The people on the ground: who stands where, and how a ball is played.</summary>
public sealed class PlayAreaController(Ground ground, GameManager game)
{
    static readonly string[] field = ["Slip", "Point", "Cover", "Mid off", "Mid on", "Midwicket", "Square leg", "Fine leg", "Long on"];

    /// <summary>Both sides come out in their shirts.</summary>
    public void setUpInnings(Match match)
    {
        ground.Clear();
        bool home = match.getCurrentInnings().is_home_team;
        var (batting, fielding) = (Kit(home ? match.home_team_jersey_type : match.away_team_jersey_type), Kit(home ? match.away_team_jersey_type : match.home_team_jersey_type));
        ground.Add("Keeper", GroundRole.Keeper, fielding.Figure(1), Ground.Keeper);
        ground.Add("Bowler", GroundRole.Bowler, fielding.Figure(2), Ground.Bowler);
        foreach (var (i, name) in field.Index()) ground.Add(name, GroundRole.Fielder, fielding.Figure(i), Ground.Places[name]);
        foreach (var person in ground.Persons) person.Named = true;
        ground.Add("Striker", GroundRole.Batsman, batting.Figure(), Ground.Striker);
        ground.Add("NonStriker", GroundRole.Batsman, batting.Figure(2), Ground.NonStriker);
    }

    public void placePlayers(Match match) { }

    static Kit Kit(string jersey_type) => Jersey.Kits[int.TryParse(jersey_type, out int number) ? Math.Abs(number) % Jersey.Kits.Length : 0];

    /// <summary>Plays a ball from the run-up until all are back in their places.</summary>
    /// <param name="seen">Called when everybody sees what the ball brings.</param>
    public async Task Play(MatchEvent ball, Action seen)
    {
        game.playOneShot(Sounds.BatHit);
        await new BallPlay(ground, ball.event_type == "out" ? "W" : $"{ball.runs}").Play(seen);
    }
}
