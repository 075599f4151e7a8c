using System.Text.Json.Serialization;

namespace Vantrel.Core;

/// <summary>The form fields for saving a line-up: one order for batting first and, optionally, another for bowling first.</summary>
public sealed class LineupForm
{
    /// <summary>Player IDs: by batting position, counted from 0, and by over, counted from 1.</summary>
    public Dictionary<string, int> BattingOrder = [], BowlingOrder = [], BowlFirstBattingOrder = [], BowlFirstBowlingOrder = [];
    public bool HasChoosenAggression;

    /// <summary>The batsmen's aggression in each phase of four overs, by the number of the phase, counted from 0.</summary>
    public Dictionary<string, int> AggressionOrder = [], BatSecondAggressionOrder = [];
    public int Captain, WicketKeeper, Toss, PowerplayOver, BattingFirstTarget;

    /// <summary>Whether the line-up is also saved as the default for other matches, and for which type of matches.</summary>
    [JsonPropertyName("isDefault")] public bool IsDefault;
    [JsonPropertyName("defaultType")] public string DefaultType = "";
    public int? AllianceMatchDayId, BowlFirstPowerplayOver;

    /// <param name="second">The order for bowling first; null to use <paramref name="first"/> for both.</param>
    /// <param name="setsAggression">Whether the manager sets the aggression for batting first.</param>
    public static LineupForm Of(MatchOrder first, MatchOrder? second = null, bool setsAggression = true) => new()
    {
        BattingOrder = Places(first), BowlingOrder = Overs(first),
        BowlFirstBattingOrder = second == null ? [] : Places(second), BowlFirstBowlingOrder = second == null ? [] : Overs(second),
        HasChoosenAggression = setsAggression,
        AggressionOrder = setsAggression ? Levels(first) : [], BatSecondAggressionOrder = second == null ? [] : Levels(second),
        Captain = first.CaptainId, WicketKeeper = first.WicketKeeperId, Toss = first.Toss,
        PowerplayOver = first.PowerplayOver, BattingFirstTarget = first.BattingFirstTarget, BowlFirstPowerplayOver = second?.PowerplayOver,
    };

    public MatchOrder BatFirstOrder => Order(BattingOrder, BowlingOrder, AggressionOrder, PowerplayOver);

    public MatchOrder BowlFirstOrder => BowlFirstBattingOrder.Count == 0 ? BatFirstOrder
        : Order(BowlFirstBattingOrder, BowlFirstBowlingOrder, BatSecondAggressionOrder, BowlFirstPowerplayOver ?? 0);

    MatchOrder Order(Dictionary<string, int> batting, Dictionary<string, int> bowling, Dictionary<string, int> aggression, int powerplay)
    {
        var order = new MatchOrder
        {
            BattingPositions = [.. batting.Select(place => BattingPosition.Create(NumberOf(place.Key) + 1, place.Value))],
            BowlingPositions = [.. bowling.Select(over => BowlingPosition.Create(NumberOf(over.Key), over.Value))],
            CaptainId = Captain, WicketKeeperId = WicketKeeper, Toss = Toss, PowerplayOver = powerplay, BattingFirstTarget = BattingFirstTarget,
        };
        order.SetAggressionValues([.. aggression.OrderBy(phase => NumberOf(phase.Key)).Select(phase => phase.Value)]);
        return order;
    }

    static Dictionary<string, int> Places(MatchOrder order) => order.BattingPositions.ToDictionary(place => $"{place.Position - 1}", place => place.PlayerId);

    static Dictionary<string, int> Overs(MatchOrder order) => order.BowlingPositions.ToDictionary(over => $"{over.OverNumber}", over => over.PlayerId);

    static Dictionary<string, int> Levels(MatchOrder order) => order.GetAggressionValues().Index().ToDictionary(phase => $"{phase.Index}", phase => phase.Item);

    static int NumberOf(string key) => int.TryParse(key, out int number) ? number : 0;
}
