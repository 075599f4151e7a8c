using System.Text.Json.Serialization;

namespace Vantrel.Core;

/// <summary>An innings: its totals, its two scorecards and other statistics.</summary>
public sealed partial class MatchInnings
{
    /// <summary>The percentage that the new ball adds to a seamer's stars in each of the first overs.</summary>
    static readonly int[] newBallAdvantages = [8, 6, 5, 4, 3];

    /// <summary>The number of overs for which a ball is new.</summary>
    public static int NewBallOvers => newBallAdvantages.Length;

    public int Number;

    [JsonPropertyName("started")]
    public bool HasStarted;
    public int TotalRuns;
    public int Aft;
    public int TotalWickets;

    /// <summary>Wides don't count.</summary>
    public int TotalBalls;
    public int BattingTeamId;
    public string BattingTeamName = "";

    /// <summary>Whether the home team bats.</summary>
    public bool IsHomeTeam;

    // the captain and the wicket-keeper of the batting side
    public int CaptainId;
    public int WicketKeeperId;
    public List<MatchBattingRecord> BattingScoreCard = [];
    public List<MatchBowlingRecord> BowlingScoreCard = [];

    /// <summary>One description for each wicket.</summary>
    public List<string> FallOfWickets = [];

    [JsonPropertyName("partnership")]
    public List<Partnership> Partnerships = [];
    public List<MatchBowlingRecord> OversAssigned = [];

    [JsonPropertyName("over_data")]
    public List<OverFigures> Overs = [];
    public int Wides;
    public int RunsSaved;

    /// <summary>Leg byes are included.</summary>
    public int Byes;
    public int LegByes;
    public int MisfieldRuns;
    public int DroppedCatches;

    /// <summary>Empty until a powerplay has been taken.</summary>
    [JsonPropertyName("powerplay_over_start")]
    public string FirstPowerplayOver = "";

    [JsonPropertyName("powerplay_string")]
    public string PowerplayScore = "";
    public int FieldingAbility = -1;
    public int KeeperAbility = -1;

    [JsonPropertyName("elixer_count")]
    public int ElixirCharges;

    [JsonPropertyName("elixer_level")]
    public int ElixirLevel;

    /// <summary>The number of stars that the elixir would add now.</summary>
    [JsonPropertyName("exiler_star_value")]
    public int ElixirStars;

    [JsonPropertyName("has_used_elixer")]
    public bool HasUsedElixir;

    [JsonPropertyName("ball_number_at_which_bot_uses_elixir")]
    public int OpponentElixirBall;

    /// <summary>The number of balls bowled while a left-hander and a right-hander were at the crease.</summary>
    [JsonPropertyName("lr_combo_balls_played")]
    public int LeftRightBallCount;
    public bool CanUserChallengeForInstantMatch;

    [JsonPropertyName("powerplay_start")]
    public bool IsPowerplay;
    public bool HasTakenPowerplay;

    // cached, because they are looked up for every ball
    MatchBattingRecord? cachedStriker,
        cachedNonStriker;
    MatchBowlingRecord? cachedBowler;

    /// <summary>
    /// The number of the over that is being bowled or, between two overs, of the next one. Counted from 1.
    /// </summary>
    internal int OverNumber => TotalBalls / Match.BallsPerOver + 1;

    /// <summary>
    /// The effect of the new ball on a bowler, in percent. It helps seamers in the first overs, and hurts spinners half
    /// as much.
    /// </summary>
    public int GetNewBallAdvantage(string bowlerType, bool isFiveOverMatch)
    {
        // in a five-over match, the advantage ends after the first ball of the second over
        int ballsWithAdvantage = isFiveOverMatch ? Match.BallsPerOver + 1 : Match.BallsPerOver * NewBallOvers;
        if (TotalBalls >= ballsWithAdvantage)
            return 0;

        int advantage = newBallAdvantages[TotalBalls / Match.BallsPerOver];
        bool isSpinner = bowlerType.Equals("Spin", StringComparison.OrdinalIgnoreCase);
        return isSpinner ? -advantage / 2 : advantage;
    }

    /// <summary>Runs and wickets: "120/4".</summary>
    public string Score => $"{TotalRuns}/{TotalWickets}";

    public string GetPlayerName(int playerId) => FindBatsman(playerId)?.PlayerName ?? "";

    /// <summary>The batsman who faces the next ball; null if he hasn't come in yet.</summary>
    internal MatchBattingRecord? Striker
    {
        get
        {
            if (cachedStriker is not { IsBatting: true, IsOnStrike: true })
                cachedStriker = FindAtCrease(onStrike: true);
            return cachedStriker;
        }
    }

    /// <summary>The batsman at the other end; null if he hasn't come in yet.</summary>
    internal MatchBattingRecord? NonStriker
    {
        get
        {
            if (cachedNonStriker is not { IsBatting: true, IsOnStrike: false })
                cachedNonStriker = FindAtCrease(onStrike: false);
            return cachedNonStriker;
        }
    }

    MatchBattingRecord? FindAtCrease(bool onStrike)
    {
        MatchBattingRecord? found = null;
        foreach (var record in BattingScoreCard)
        {
            if (!record.IsBatting || record.IsOnStrike != onStrike)
                continue;
            if (found == null || record.BattingPosition < found.BattingPosition)
                found = record;
        }
        return found;
    }

    internal MatchBowlingRecord? CurrentBowler
    {
        get
        {
            if (cachedBowler is not { IsBowling: true })
                cachedBowler = BowlingScoreCard.Find(record => record.IsBowling);
            return cachedBowler;
        }
    }

    internal MatchBattingRecord? FindBatsman(int playerId)
    {
        if (cachedStriker?.PlayerId == playerId)
            return cachedStriker;
        foreach (var record in BattingScoreCard)
            if (record.PlayerId == playerId)
                return record;
        return null;
    }

    internal MatchBowlingRecord? FindBowler(int playerId)
    {
        if (cachedBowler?.PlayerId == playerId)
            return cachedBowler;
        foreach (var record in BowlingScoreCard)
            if (record.PlayerId == playerId)
                return record;
        return null;
    }
}
