/*
 * Accumulates a player's statistics, either from the score cards of a match or from other Figures.
 * Plain counts are added up, while the best innings and the best spell are compared and replaced
 * as pairs of values. Spells also tells whether a best spell exists yet, so both ways of adding
 * must update the best spell before they raise Spells.
 */
namespace Vantrel.Server;

/// <summary>A player's batting, bowling and fielding statistics, from one or more matches.</summary>
sealed class Figures
{
    public int Matches,
        Captaincies,
        Awards;
    /// <summary>
    /// An innings counts in only one of Fifties and Hundreds: 120 runs raise Hundreds alone.
    /// </summary>
    public int Innings,
        Outs,
        Runs,
        BallsFaced,
        Fours,
        Sixes,
        Fifties,
        Hundreds,
        Ducks,
        Best;
    public bool IsBestNotOut;
    /// <summary>
    /// RunsOfBest belongs to the same spell as BestWickets, and neither means anything while Spells
    /// is 0.
    /// </summary>
    public int Spells,
        BallsBowled,
        Maidens,
        RunsConceded,
        Wickets,
        FourWickets,
        FiveWickets,
        BestWickets,
        RunsOfBest;
    public int Catches,
        Stumpings;

    /// <summary>Adds a player's statistics from a match.</summary>
    /// <param name="own">The innings in which the player's side batted.</param>
    public void Add(int playerId, MatchInnings own, MatchInnings other, bool isPlayerOfMatch)
    {
        Matches++;
        if (own.CaptainId == playerId)
            Captaincies++;
        if (isPlayerOfMatch)
            Awards++;
        if (own.BattingScoreCard.Find(record => record.PlayerId == playerId && !record.IsWaiting) is { } batting)
            Add(batting);
        // A player bowls and fields while the other side bats, so this card comes from the other
        // innings.
        if (other.BowlingScoreCard.Find(record => record.PlayerId == playerId) is { } bowling)
            Add(bowling, other);
    }

    public static Figures Sum(IEnumerable<Figures> all)
    {
        var sum = new Figures();
        foreach (var figures in all)
            sum.Add(figures);
        return sum;
    }

    void Add(MatchBattingRecord batting)
    {
        Innings++;
        // A batsman who is still batting when the innings ends is not out. For the same reason, 0
        // not out is no duck below.
        if (!batting.IsBatting)
            Outs++;
        Runs += batting.RunsScored;
        BallsFaced += batting.BallsFaced;
        Fours += batting.Fours;
        Sixes += batting.Sixes;
        if (batting.RunsScored >= 100)
            Hundreds++;
        else if (batting.RunsScored >= 50)
            Fifties++;
        else if (batting is { RunsScored: 0, IsBatting: false })
            Ducks++;
        UpdateBest(batting.RunsScored, batting.IsBatting);
    }

    void Add(MatchBowlingRecord bowling, MatchInnings innings)
    {
        // Catches and stumpings come before the return, as a fielder can have them without bowling
        // a ball.
        Catches += bowling.Catches;
        Stumpings += bowling.Stumpings;
        if (bowling.BallsBowled == 0)
            return;
        UpdateBestSpell(bowling.Wickets, bowling.RunsConceded);
        Spells++;
        BallsBowled += bowling.BallsBowled;
        Maidens += CountMaidens(bowling.PlayerId, innings);
        RunsConceded += bowling.RunsConceded;
        Wickets += bowling.Wickets;
        if (bowling.Wickets >= 5)
            FiveWickets++;
        else if (bowling.Wickets == 4)
            FourWickets++;
    }

    /// <summary>Counts a bowler's overs without any runs. An over that the end of the innings cut short doesn't count.</summary>
    static int CountMaidens(int bowlerId, MatchInnings innings)
    {
        // The division drops an unfinished over. If an over has 6 balls, 45 balls give 7, so over
        // 8 can't be a maiden.
        int completedOvers = innings.TotalBalls / Match.BallsPerOver;
        return innings.Overs.Count(over =>
            over.BowlerId == bowlerId && over.Runs == 0 && over.Number <= completedOvers
        );
    }

    public void Add(Figures other)
    {
        Matches += other.Matches;
        Captaincies += other.Captaincies;
        Awards += other.Awards;
        Innings += other.Innings;
        Outs += other.Outs;
        Runs += other.Runs;
        BallsFaced += other.BallsFaced;
        Fours += other.Fours;
        Sixes += other.Sixes;
        Fifties += other.Fifties;
        Hundreds += other.Hundreds;
        Ducks += other.Ducks;
        UpdateBest(other.Best, other.IsBestNotOut);
        // Without this check, figures without a spell would count as 0 for 0 and replace a best of
        // 0 for 20.
        if (other.Spells > 0)
            UpdateBestSpell(other.BestWickets, other.RunsOfBest);
        Spells += other.Spells;
        BallsBowled += other.BallsBowled;
        Maidens += other.Maidens;
        RunsConceded += other.RunsConceded;
        Wickets += other.Wickets;
        FourWickets += other.FourWickets;
        FiveWickets += other.FiveWickets;
        Catches += other.Catches;
        Stumpings += other.Stumpings;
    }

    void UpdateBest(int runs, bool notOut)
    {
        // For equal scores, not out is better: 50 not out replaces 50, but not the reverse.
        if (runs > Best || runs == Best && notOut)
        {
            Best = runs;
            IsBestNotOut = notOut;
        }
    }

    void UpdateBestSpell(int wickets, int runs)
    {
        // The first spell is taken whatever it is, even 0 for 30. After that, 3 for 20 beats 3 for
        // 25 but loses to 4 for 60.
        if (Spells == 0 || wickets > BestWickets || wickets == BestWickets && runs < RunsOfBest)
        {
            BestWickets = wickets;
            RunsOfBest = runs;
        }
    }
}
