namespace Vantrel.Core;

/// <summary>
/// The choice of how aggressively a team plays: see <see cref="Aggression"/>. Before an over, the batting side can also
/// take its powerplay.
/// </summary>
public static class Tactics
{
    const string BallsKey = "match_total_balls";
    const string OfferKey = "show_powerplay_option";
    const string StrikerKey = "batsman_1_aggression";
    const string PartnerKey = "batsman_2_aggression";
    const string BowlerKey = "bowler_aggression";
    const string PowerplayKey = "has_taken_powerplay";

    internal static NamedValues CreateQuestion(int ballsBowled, bool offersPowerplay) =>
        new() { IntValues = { [BallsKey] = ballsBowled }, BoolValues = { [OfferKey] = offersPowerplay } };

    /// <summary>
    /// Whether a new over is about to start. Otherwise, the question is asked because a new batsman has come in.
    /// </summary>
    public static bool IsForNewOver(MatchEvent question) =>
        question.DefaultChoice.GetInt(BallsKey, 0) % Match.BallsPerOver == 0;

    public static bool OffersPowerplay(MatchEvent question) => question.DefaultChoice.GetBool(OfferKey, false);

    public static NamedValues CreateBattingAnswer(float level, bool powerplay = false) =>
        new()
        {
            FloatValues = { [StrikerKey] = level, [PartnerKey] = level },
            BoolValues = { [PowerplayKey] = powerplay },
        };

    public static NamedValues CreateBowlingAnswer(float level) => NamedValues.CreateFromOneFloat(BowlerKey, level);

    internal static (float Striker, float Partner) ReadBattingLevels(NamedValues? decision) =>
        (ReadLevel(decision, StrikerKey), ReadLevel(decision, PartnerKey));

    internal static float ReadBowlingLevel(NamedValues? decision) => ReadLevel(decision, BowlerKey);

    internal static bool TakesPowerplay(NamedValues? decision) => decision?.GetBool(PowerplayKey, false) == true;

    static float ReadLevel(NamedValues? decision, string key) =>
        decision?.GetFloat(key, Aggression.Neutral) ?? Aggression.Neutral;
}

/// <summary>The data of the event that starts an over. The manager doesn't have to answer it.</summary>
public static class OverStart
{
    const string PowerplayKey = "has_taken_power_play";

    internal static NamedValues Of(bool isPowerplay) => NamedValues.CreateFromOneBool(PowerplayKey, isPowerplay);

    public static bool IsInPowerplay(MatchEvent step) => step.DefaultChoice.GetBool(PowerplayKey, false);
}
