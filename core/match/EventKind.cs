namespace Vantrel.Core;

/// <summary>The types of events in a match.</summary>
public static class EventKind
{
    /// <summary>
    /// The types of delivery: a ball without a wicket, a wicket, and a wide, which doesn't count towards the over.
    /// </summary>
    public const string Runs = "runs";
    public const string Out = "out";
    public const string Wide = "wide";

    public const string Toss = "toss";
    public const string InningsStart = "pre_innings";
    public const string InningsBreak = "inning_break";
    public const string OverStart = "pre_over";
    public const string OverEnd = "post_over";
    public const string NewBatsman = "new_batsman";
    public const string NewBowler = "new_bowler";
    public const string PowerplayStart = "powerplay_start";
    public const string PowerplayEnd = "powerplay_end";

    /// <summary>Milestones that were reached with the last ball.</summary>
    public const string Fifty = "fifty";
    public const string Century = "century";
    public const string WicketHaul = "wicket_haul";

    /// <summary>
    /// The end of a match: the first value if the manager was captain, the second if the match was simulated.
    /// </summary>
    public const string MatchEnd = "MATCH_END";
    public const string SimulatedMatchEnd = "post_match";

    /// <summary>Questions to the manager.</summary>
    public const string ChooseEleven = "PLAYING_11_SELECTION";
    public const string CallToss = "TOSS_SELECTION";
    public const string ChooseInnings = "INNING_SELECTION";
    public const string ChooseOpeners = "OPENERS_SELECTION";
    public const string ChooseBatsman = "NEXT_BATSMAN_SELECTION";
    public const string ChooseBowler = "BOWLER_SELECTION";
    public const string ChooseAggression = "SELECT_AGGRESSION";
    public const string ChooseShot = "BATSMAN_FIELD_SEGMENT_SELECTION";

    /// <summary>Events that the manager only watches, without having to answer.</summary>
    public const string CoinFlip = "TOSS_COIN_FLIP_ANIMATION";
    public const string OpponentChoosesBatsman = "OPPONENT_BATSMAN_SELECTION";
    public const string OpponentChoosesBowler = "OPPONENT_BOWLER_SELECTION";
}
