namespace Vantrel.Core;

/// <summary>The types of events in a match.</summary>
public static class EventKind
{
    /// <summary>The types of delivery: a ball without a wicket, a wicket, and a wide, which doesn't count towards the over.</summary>
    public const string Runs = "runs", Out = "out", Wide = "wide";

    public const string Toss = "toss", InningsStart = "pre_innings", InningsBreak = "inning_break", OverStart = "pre_over", OverEnd = "post_over",
        NewBatsman = "new_batsman", NewBowler = "new_bowler", PowerplayStart = "powerplay_start", PowerplayEnd = "powerplay_end";

    /// <summary>Milestones that were reached with the last ball.</summary>
    public const string Fifty = "fifty", Century = "century", WicketHaul = "wicket_haul";

    /// <summary>The end of a match: the first value if the manager was captain, the second if the match was simulated.</summary>
    public const string MatchEnd = "MATCH_END", SimulatedMatchEnd = "post_match";

    /// <summary>Questions to the manager.</summary>
    public const string ChooseEleven = "PLAYING_11_SELECTION", CallToss = "TOSS_SELECTION", ChooseInnings = "INNING_SELECTION",
        ChooseOpeners = "OPENERS_SELECTION", ChooseBatsman = "NEXT_BATSMAN_SELECTION", ChooseBowler = "BOWLER_SELECTION",
        ChooseAggression = "SELECT_AGGRESSION", ChooseShot = "BATSMAN_FIELD_SEGMENT_SELECTION";

    /// <summary>Events that the manager only watches, without having to answer.</summary>
    public const string CoinFlip = "TOSS_COIN_FLIP_ANIMATION", OpponentChoosesBatsman = "OPPONENT_BATSMAN_SELECTION",
        OpponentChoosesBowler = "OPPONENT_BOWLER_SELECTION";
}
