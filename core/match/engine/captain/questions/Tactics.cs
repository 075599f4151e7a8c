namespace Vantrel.Core;

/// <summary>
/// The choice of how aggressively a team plays: see <see cref="Aggression"/>. Before an over, the batting side can also
/// take its powerplay.
/// </summary>
public static class Tactics
{
    const string Balls = "match_total_balls";
    const string Offer = "show_powerplay_option";
    const string Striker = "batsman_1_aggression";
    const string Partner = "batsman_2_aggression";
    const string Bowler = "bowler_aggression";
    const string Powerplay = "has_taken_powerplay";

    internal static NamedValues CreateQuestion(int ballsBowled, bool offersPowerplay) =>
        new() { IntValues = { [Balls] = ballsBowled }, BoolValues = { [Offer] = offersPowerplay } };

    /// <summary>
    /// Whether a new over is about to start. Otherwise, the question is asked because a new batsman has come in.
    /// </summary>
    public static bool IsForNewOver(MatchEvent question) => question.DefaultChoice.GetInt(Balls, 0) % 6 == 0;

    public static bool OffersPowerplay(MatchEvent question) => question.DefaultChoice.GetBool(Offer, false);

    public static NamedValues BattingAnswer(float level, bool powerplay = false) =>
        new() { FloatValues = { [Striker] = level, [Partner] = level }, BoolValues = { [Powerplay] = powerplay } };

    public static NamedValues BowlingAnswer(float level) => NamedValues.CreateFromOneFloat(Bowler, level);

    internal static (float Striker, float Partner) ReadBattingLevels(NamedValues? decision) =>
        (Level(decision, Striker), Level(decision, Partner));

    internal static float ReadBowlingLevel(NamedValues? decision) => Level(decision, Bowler);

    internal static bool TakesPowerplay(NamedValues? decision) => decision?.GetBool(Powerplay, false) == true;

    static float Level(NamedValues? decision, string whose) =>
        decision?.GetFloat(whose, Aggression.Neutral) ?? Aggression.Neutral;
}

/// <summary>The data of the event that starts an over. The manager doesn't have to answer it.</summary>
public static class OverStart
{
    const string Powerplay = "has_taken_power_play";

    internal static NamedValues Of(bool isPowerplay) => NamedValues.CreateFromOneBool(Powerplay, isPowerplay);

    public static bool IsInPowerplay(MatchEvent step) => step.DefaultChoice.GetBool(Powerplay, false);
}
