namespace Vantrel.Core;

/// <summary>
/// The bowling team's plan for an over: who bowls, where each ball is aimed, and where the fielders stand.
/// </summary>
/// <param name="BowlerId">-1 if nobody may bowl.</param>
/// <param name="Cells">The cell of the pitch at which each ball is aimed.</param>
public sealed record OverPlan(int BowlerId, List<int> Cells)
{
    const string ProposedBowlerKey = "default_player_ids";
    const string ProposedCellsKey = "default_pitch_grid_list";
    const string BowlerKey = "selected_player_id";
    const string CellsKey = "selected_pitch_grid_list";

    /// <summary>The number of cells of the pitch at which a ball can be aimed.</summary>
    public const int CellCount = 9;

    /// <summary>The position of each fielder, by player ID.</summary>
    public Dictionary<int, int> Field { get; init; } = [];

    internal NamedValues ToQuestion() => Write(ProposedBowlerKey, ProposedCellsKey);

    public static OverPlan ReadProposal(MatchEvent question)
    {
        var values = question.DefaultChoice;
        return new(values.GetInt(ProposedBowlerKey, Match.NoPlayer), values.GetIntList(ProposedCellsKey))
        {
            Field = ReadField(values),
        };
    }

    public NamedValues ToAnswer() => Write(BowlerKey, CellsKey);

    /// <summary>Reads the manager's plan. Missing or invalid parts are taken from the proposed one.</summary>
    internal static OverPlan ReadAnswer(NamedValues? decision, OverPlan proposed)
    {
        if (decision == null)
            return proposed;

        int bowlerId = decision.GetInt(BowlerKey, proposed.BowlerId);
        var cells = decision.GetIntList(CellsKey);
        bool areCellsValid =
            cells.Count == proposed.Cells.Count && cells.TrueForAll(cell => cell is >= 0 and < CellCount);
        var field = ReadField(decision);
        return new(bowlerId, areCellsValid ? cells : proposed.Cells)
        {
            Field = field.Count > 0 ? field : proposed.Field,
        };
    }

    /// <summary>Writes the plan. Each fielder's ID is stored under the number of his position.</summary>
    NamedValues Write(string bowlerKey, string cellsKey)
    {
        var values = new NamedValues { IntValues = { [bowlerKey] = BowlerId }, IntListValues = { [cellsKey] = Cells } };
        foreach (var (fielder, position) in Field)
            values.IntValues[$"{position}"] = fielder;
        return values;
    }

    static Dictionary<int, int> ReadField(NamedValues values)
    {
        var field = new Dictionary<int, int>();
        for (int position = 1; position <= Match.LastPosition; position++)
        {
            int fielder = values.GetInt($"{position}", Match.NoPlayer);
            if (fielder != Match.NoPlayer)
                field[fielder] = position;
        }
        return field;
    }
}
