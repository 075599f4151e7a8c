namespace Vantrel.Server;

/// <summary>
/// A player with his exact figures. What managers see of him is a <see cref="Player"/>: see <see cref="PlayerCards"/>.
/// </summary>
sealed class Cricketer : Entity
{
    public string Name = "";
    public int ClubId;
    public int CountryId, RegionId;
    public string Region = "";

    /// <summary>On the world's clock.</summary>
    public long BornAt;
    public bool IsLeftHanded;
    public string BowlingStyle = "";
    public int JerseyNumber;

    // points, 1000 a level
    public int Fielding, Keeping, BattingSeam, BattingSpin, BowlingMain, BowlingVariation, Experience;

    // points, 1000 a level of the six that form and fitness have
    public int Form = 3500, Fitness = 4500;

    public Figures Season = new();

    public void ScaleSkills(float factor)
    {
        Fielding = Scale(Fielding);
        Keeping = Scale(Keeping);
        BattingSeam = Scale(BattingSeam);
        BattingSpin = Scale(BattingSpin);
        BowlingMain = Scale(BowlingMain);
        BowlingVariation = Scale(BowlingVariation);

        int Scale(int points) => Math.Min(Ratings.MostPoints, (int)(points * factor));
    }
}

/// <summary>A player's league matches added up.</summary>
sealed class Figures
{
    public int Matches, Innings, Outs, Runs, BallsFaced, BallsBowled, RunsConceded, Wickets;

    public void Add(MatchInning innings, int player_id)
    {
        if (innings.batting_score_card.Find(record => record.player_id == player_id && !record.yet_to_bat) is { } batting)
        {
            Innings++;
            if (!batting.currently_batting) Outs++;
            Runs += batting.runs_scored;
            BallsFaced += batting.balls_faced;
        }
        if (innings.bowling_score_card.Find(record => record.player_id == player_id) is { } bowling)
        {
            BallsBowled += bowling.balls_bowled;
            RunsConceded += bowling.runs_conceded;
            Wickets += bowling.wickets;
        }
    }
}
