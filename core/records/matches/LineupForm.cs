using System.Text.Json.Serialization;

namespace Vantrel.Core;

/// <summary>
/// The form fields for saving a line-up: one order for batting first and, optionally, another for bowling first.
/// </summary>
public sealed class LineupForm
{
    /// <summary>The player IDs, by batting position (counted from 0) or by over (counted from 1).</summary>
    public Dictionary<string, int> BattingOrder = [];
    public Dictionary<string, int> BowlingOrder = [];
    public Dictionary<string, int> BowlFirstBattingOrder = [];
    public Dictionary<string, int> BowlFirstBowlingOrder = [];

    [JsonPropertyName("has_choosen_aggression")]
    public bool HasChosenAggression;

    // the batsmen's aggression in each phase of four overs; the keys are the numbers of the phases, counted from 0
    public Dictionary<string, int> AggressionOrder = [];

    [JsonPropertyName("bat_second_aggression_order")]
    public Dictionary<string, int> BowlFirstAggressionOrder = [];

    [JsonPropertyName("captain")]
    public int CaptainId;

    [JsonPropertyName("wicket_keeper")]
    public int WicketKeeperId;
    public int Toss,
        PowerplayOver,
        BattingFirstTarget;

    /// <summary>Whether the line-up is also saved as the default for other matches.</summary>
    [JsonPropertyName("isDefault")]
    public bool IsDefault;

    /// <summary>The type of match for which the line-up becomes the default.</summary>
    [JsonPropertyName("defaultType")]
    public string DefaultType = "";
    public int? AllianceMatchDayId,
        BowlFirstPowerplayOver;

    /// <param name="second">The order for bowling first; null to use <paramref name="first"/> for both.</param>
    /// <param name="setsAggression">Whether the manager sets the aggression for batting first.</param>
    public static LineupForm Of(MatchOrder first, MatchOrder? second = null, bool setsAggression = true) =>
        new()
        {
            BattingOrder = BattingOrderOf(first),
            BowlingOrder = BowlingOrderOf(first),
            BowlFirstBattingOrder = second == null ? [] : BattingOrderOf(second),
            BowlFirstBowlingOrder = second == null ? [] : BowlingOrderOf(second),
            HasChosenAggression = setsAggression,
            AggressionOrder = setsAggression ? AggressionOrderOf(first) : [],
            BowlFirstAggressionOrder = second == null ? [] : AggressionOrderOf(second),
            CaptainId = first.CaptainId,
            WicketKeeperId = first.WicketKeeperId,
            Toss = first.Toss,
            PowerplayOver = first.PowerplayOver,
            BattingFirstTarget = first.BattingFirstTarget,
            BowlFirstPowerplayOver = second?.PowerplayOver,
        };

    public MatchOrder BatFirstOrder => CreateOrder(BattingOrder, BowlingOrder, AggressionOrder, PowerplayOver);

    public MatchOrder BowlFirstOrder =>
        BowlFirstBattingOrder.Count == 0
            ? BatFirstOrder
            : CreateOrder(
                BowlFirstBattingOrder,
                BowlFirstBowlingOrder,
                BowlFirstAggressionOrder,
                BowlFirstPowerplayOver ?? 0
            );

    MatchOrder CreateOrder(
        Dictionary<string, int> batting,
        Dictionary<string, int> bowling,
        Dictionary<string, int> aggression,
        int powerplay
    )
    {
        var order = new MatchOrder
        {
            BattingPositions =
            [
                .. batting.Select(entry => BattingPosition.Create(ParseNumber(entry.Key) + 1, entry.Value)),
            ],
            PlannedOvers = [.. bowling.Select(entry => PlannedOver.Create(ParseNumber(entry.Key), entry.Value))],
            CaptainId = CaptainId,
            WicketKeeperId = WicketKeeperId,
            Toss = Toss,
            PowerplayOver = powerplay,
            BattingFirstTarget = BattingFirstTarget,
        };
        var phases = aggression.OrderBy(phase => ParseNumber(phase.Key));
        order.SetAggressionValues([.. phases.Select(phase => phase.Value)]);
        return order;
    }

    static Dictionary<string, int> BattingOrderOf(MatchOrder order) =>
        order.BattingPositions.ToDictionary(place => $"{place.Position - 1}", place => place.PlayerId);

    static Dictionary<string, int> BowlingOrderOf(MatchOrder order) =>
        order.PlannedOvers.ToDictionary(over => $"{over.OverNumber}", over => over.PlayerId);

    static Dictionary<string, int> AggressionOrderOf(MatchOrder order) =>
        order.GetAggressionValues().Index().ToDictionary(phase => $"{phase.Index}", phase => phase.Item);

    static int ParseNumber(string key) => int.TryParse(key, out int number) ? number : 0;
}
