namespace Vantrel.Server;

/// <summary>Ten clubs that play each other twice a season.</summary>
sealed class ClubLeague : Entity
{
    public const int Clubs = 10, Rounds = 2 * (Clubs - 1);

    /// <summary>1 is the highest.</summary>
    public int Division;
    public string Name = "";

    /// <summary>The table, the best first.</summary>
    public List<Standing> Table = [];

    public Standing StandingOf(Club club) => Table.Find(standing => standing.ClubId == club.id)!;
}

/// <summary>A club's row in the table of its league.</summary>
sealed class Standing
{
    const int BallsOfAnInnings = 120, ResultsShown = 5;

    public int ClubId;
    public int Played, Won, Lost, Tied, Points;
    public int Runs, Balls, RunsConceded, BallsBowled;

    /// <summary>The place that the club had before the last match.</summary>
    public int LastPlace;

    /// <summary>Its latest results, a letter each, the last one at the end.</summary>
    public string Form = "";

    public double RunRate => Rate(Runs, Balls) - Rate(RunsConceded, BallsBowled);

    /// <summary>Adds a match. A side that is all out counts as having batted all its overs.</summary>
    public void Add(MatchInning own, MatchInning other, int winner_team_id)
    {
        char result = winner_team_id == ClubId ? 'W' : winner_team_id == Match.NoTeam ? 'T' : 'L';
        Played++;
        if (result == 'W') Won++;
        if (result == 'L') Lost++;
        if (result == 'T') Tied++;
        Points = 2 * Won + Tied;
        Form = Form[Math.Max(0, Form.Length + 1 - ResultsShown)..] + result;
        Runs += own.total_runs;
        Balls += own.total_wickets == 10 ? BallsOfAnInnings : own.total_balls;
        RunsConceded += other.total_runs;
        BallsBowled += other.total_wickets == 10 ? BallsOfAnInnings : other.total_balls;
    }

    static double Rate(int runs, int balls) => balls == 0 ? 0 : 6.0 * runs / balls;
}
