namespace Vantrel.Core;

/// <summary>How an over is bowled in which every ball is aimed.</summary>
/// <param name="BowlerId">-1: there is nobody who may bowl.</param>
/// <param name="Cells">The cell of the pitch at which each ball is aimed.</param>
public sealed record OverPlan(int BowlerId, List<int> Cells)
{
    const string ProposedBowler = "default_player_ids", ProposedCells = "default_pitch_grid_list";
    const string Bowler = "selected_player_id", Selected = "selected_pitch_grid_list";

    const int LastCell = 8;

    /// <summary>The position of each fielder, by his id. Empty: they stand as before.</summary>
    public Dictionary<int, int> Field { get; init; } = [];

    internal Bundle ToProposal() => new() { IntVals = { [ProposedBowler] = BowlerId }, IntListVals = { [ProposedCells] = Cells } };

    public static OverPlan ProposedBy(MatchEvent question) =>
        new(question.DefaultChoiceData.GetInt(ProposedBowler, -1), question.DefaultChoiceData.GetIntList(ProposedCells));

    /// <summary>Each player's id stands under the number of his position.</summary>
    public Bundle ToBundle()
    {
        var bundle = new Bundle { IntVals = { [Bowler] = BowlerId }, IntListVals = { [Selected] = Cells } };
        foreach (var (player, position) in Field) bundle.IntVals[$"{position}"] = player;
        return bundle;
    }

    /// <summary>What the manager has left open, or what can't be, goes as proposed.</summary>
    internal static OverPlan In(Bundle? decision, OverPlan proposed)
    {
        if (decision == null) return proposed;
        var cells = decision.GetIntList(Selected);
        var field = new Dictionary<int, int>();
        for (int position = 1; position <= Match.LastPosition; position++)
            if (decision.GetInt($"{position}", -1) is var player and not -1) field[player] = position;
        return new(
            decision.GetInt(Bowler, proposed.BowlerId),
            cells.Count == proposed.Cells.Count && cells.TrueForAll(cell => cell is >= 0 and <= LastCell) ? cells : proposed.Cells) { Field = field };
    }
}
