using System.Text.Json.Serialization;

namespace Vantrel.Server;

/// <summary>A club's row in the table of its league.</summary>
sealed class Standing
{
    const int ResultsShown = 5;

    public int ClubId;

    /// <summary>
    /// The ID of the club that this row belonged to before another club took its place this season, or 0 if no club was
    /// replaced.
    /// </summary>
    [JsonPropertyName("FormerId")]
    public int FormerClubId;

    /// <summary>
    /// The ID of the club that this row belonged to when the latest round began. The result of that club's match is
    /// added to this row, even if the club has moved to another league since.
    /// </summary>
    public int RoundClubId;
    public int Played,
        Won,
        Lost,
        Tied,
        Points;
    public int Runs,
        Balls,
        RunsConceded,
        BallsBowled;

    /// <summary>The club's place in the table before the latest match.</summary>
    [JsonPropertyName("LastPlace")]
    public int PreviousPlace;

    /// <summary>The latest results as letters (see <see cref="AddResult"/>), the newest last.</summary>
    public string Form = "";

    public static List<T> InOrder<T>(IEnumerable<T> rows, Func<T, Standing> standingOf) =>
        [.. rows.OrderByDescending(row => standingOf(row).Points).ThenByDescending(row => standingOf(row).RunRate)];

    public double RunRate => Rate(Runs, Balls) - Rate(RunsConceded, BallsBowled);

    public void Add(MatchInnings own, MatchInnings other, int winnerTeamId)
    {
        if (winnerTeamId == Match.NoTeam)
            AddResult('T');
        else
            AddResult(winnerTeamId == RoundClubId ? 'W' : 'L');
        AddRuns(own, other);
    }

    /// <param name="result">W, L, or T for a tie.</param>
    public void AddResult(char result)
    {
        Played++;
        if (result == 'W')
            Won++;
        if (result == 'L')
            Lost++;
        if (result == 'T')
            Tied++;
        Points = 2 * Won + Tied;
        Form += result;
        if (Form.Length > ResultsShown)
            Form = Form[^ResultsShown..];
    }

    public void AddRuns(MatchInnings own, MatchInnings other)
    {
        Runs += own.TotalRuns;
        Balls += BallsForRunRate(own);
        RunsConceded += other.TotalRuns;
        BallsBowled += BallsForRunRate(other);
    }

    /// <summary>For the run rate, a side that is all out counts as having batted all its overs.</summary>
    static int BallsForRunRate(MatchInnings innings)
    {
        bool isAllOut = innings.TotalWickets == LineupRules.Eleven - 1;
        return isAllOut ? LineupRules.Balls : innings.TotalBalls;
    }

    /// <summary>The number of runs per over.</summary>
    static double Rate(int runs, int balls) => balls == 0 ? 0 : (double)Match.BallsPerOver * runs / balls;
}
