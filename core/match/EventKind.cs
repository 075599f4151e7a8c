namespace Vantrel.Core;

/// <summary>What a step of a match can be.</summary>
public static class EventKind
{
    /// <summary>A ball that counts, with or without a wicket, and one that doesn't.</summary>
    public const string Runs = "runs", Out = "out", Wide = "wide";

    public const string Toss = "toss", InningsStart = "pre_innings", InningsBreak = "inning_break", OverStart = "pre_over", OverEnd = "post_over",
        NewBatsman = "new_batsman", NewBowler = "new_bowler", PowerplayStart = "powerplay_start", PowerplayEnd = "powerplay_end";

    /// <summary>A feat of the last ball.</summary>
    public const string Fifty = "fifty", Century = "century", WicketHaul = "wicket_haul";

    /// <summary>Of a match with a captain who decides, and of one that goes by orders.</summary>
    public const string MatchEnd = "MATCH_END", EndByOrders = "post_match";

    /// <summary>What the manager is asked.</summary>
    public const string ChooseEleven = "PLAYING_11_SELECTION", CallToss = "TOSS_SELECTION", ChooseInnings = "INNING_SELECTION",
        ChooseOpeners = "OPENERS_SELECTION", ChooseBatsman = "NEXT_BATSMAN_SELECTION", ChooseBowler = "BOWLER_SELECTION",
        ChooseAggression = "SELECT_AGGRESSION", ChooseShot = "BATSMAN_FIELD_SEGMENT_SELECTION";

    /// <summary>He only watches these.</summary>
    public const string CoinFlip = "TOSS_COIN_FLIP_ANIMATION", OpponentChoosesBatsman = "OPPONENT_BATSMAN_SELECTION",
        OpponentChoosesBowler = "OPPONENT_BOWLER_SELECTION";
}
