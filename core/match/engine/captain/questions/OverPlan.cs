namespace Vantrel.Core;

/// <summary>
/// The bowling team's plan for an over: who bowls, where each ball is aimed, and where the fielders stand.
/// </summary>
/// <param name="BowlerId">-1 if nobody may bowl.</param>
/// <param name="Cells">The cell of the pitch at which each ball is aimed.</param>
public sealed record OverPlan(int BowlerId, List<int> Cells)
{
    const string ProposedBowler = "default_player_ids";
    const string ProposedCells = "default_pitch_grid_list";
    const string Bowler = "selected_player_id";
    const string Selected = "selected_pitch_grid_list";

    /// <summary>The number of cells of the pitch at which a ball can be aimed.</summary>
    public const int CellCount = 9;

    /// <summary>The position of each fielder, by player ID.</summary>
    public Dictionary<int, int> Field { get; init; } = [];

    internal NamedValues ToQuestion() => Write(ProposedBowler, ProposedCells);

    public static OverPlan ReadProposal(MatchEvent question) =>
        new(question.DefaultChoice.GetInt(ProposedBowler, -1), question.DefaultChoice.GetIntList(ProposedCells))
        {
            Field = ReadField(question.DefaultChoice),
        };

    public NamedValues ToAnswer() => Write(Bowler, Selected);

    /// <summary>Reads the manager's plan. Missing or invalid parts are taken from the proposed one.</summary>
    internal static OverPlan ReadAnswer(NamedValues? decision, OverPlan proposed)
    {
        if (decision == null)
            return proposed;
        var cells = decision.GetIntList(Selected);
        var field = ReadField(decision);
        return new(
            decision.GetInt(Bowler, proposed.BowlerId),
            cells.Count == proposed.Cells.Count && cells.TrueForAll(cell => cell is >= 0 and < CellCount)
                ? cells
                : proposed.Cells
        )
        {
            Field = field.Count > 0 ? field : proposed.Field,
        };
    }

    /// <summary>Writes the plan. Each fielder's ID is stored under the number of his position.</summary>
    NamedValues Write(string bowler, string cells)
    {
        var values = new NamedValues { IntValues = { [bowler] = BowlerId }, IntListValues = { [cells] = Cells } };
        foreach (var (fielder, position) in Field)
            values.IntValues[$"{position}"] = fielder;
        return values;
    }

    static Dictionary<int, int> ReadField(NamedValues values)
    {
        var field = new Dictionary<int, int>();
        for (int position = 1; position <= Match.LastPosition; position++)
            if (values.GetInt($"{position}", -1) is var fielder and not -1)
                field[fielder] = position;
        return field;
    }
}
