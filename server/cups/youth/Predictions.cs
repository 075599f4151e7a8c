using System.Text.Json.Serialization;

namespace Vantrel.Server;

/// <summary>
/// A game in which managers predict the results of the <see cref="YouthCup"/> and get a point for each correct one.
/// Computer managers in the cup take part, too. Their predictions aren't stored, because they can be computed from the
/// managers' IDs at any time.
/// </summary>
sealed class Predictions(World world)
{
    public const int QuestionsPerRound = 8;

    /// <summary>The chance that a computer manager predicts a win for the stronger side.</summary>
    const float ChanceOfStronger = .65f;

    /// <summary>
    /// The matches of a round that a manager can predict: first the manager's own, then those of the strongest clubs.
    /// </summary>
    public List<CupTie> TiesToPredict(Manager? manager, Cup cup, int round) =>
        [
            .. world
                .TiesIn[(cup.Id, round)]
                .OrderByDescending(tie =>
                    manager != null && (ClubOf(tie.HomeId) == manager.ClubId || ClubOf(tie.AwayId) == manager.ClubId)
                )
                .ThenByDescending(tie => world.CupEntries[tie.HomeId].Strength + world.CupEntries[tie.AwayId].Strength)
                .ThenBy(tie => tie.Id)
                .Take(QuestionsPerRound),
        ];

    /// <summary>
    /// The matches of the current round that a manager can still predict, because they haven't begun.
    /// </summary>
    public List<CupTie> PredictableTiesFor(Manager manager, Cup cup) =>
        TiesToPredict(manager, cup, cup.Round).FindAll(tie => tie.MatchesLeft > 0 && tie.StartsAt > world.Now);

    /// <summary>
    /// The matches that a manager can still predict, but hasn't yet. Empty for managers who haven't made any
    /// predictions in this cup, so that they aren't reminded.
    /// </summary>
    public List<CupTie> MissingTiesOf(Manager manager, Cup cup) =>
        SheetOf(manager, cup) is not { } sheet
            ? []
            : PredictableTiesFor(manager, cup).FindAll(tie => !sheet.Predictions.Exists(tip => tip.TieId == tie.Id));

    int ClubOf(int entryId) => world.CupEntries[entryId].ClubId;

    /// <summary>Whether a match can end without a winner.</summary>
    public bool CanEndLevel(Cup cup, CupTie tie) => tie.Round < world.CupRounds.KindOf(cup).GroupRounds;

    public PredictionSheet? SheetOf(Manager manager, Cup cup) =>
        world.PredictionSheetsOf[(cup.Id, manager.Id)].FirstOrDefault();

    /// <param name="answers">For the ID of each tie, the ID of the predicted winner, or <see cref="Match.NoTeam"/> if
    /// neither side is expected to win.</param>
    public void Submit(Manager manager, Cup cup, Dictionary<int, int> answers)
    {
        var tiesById = TiesToPredict(manager, cup, cup.Round).ToDictionary(tie => tie.Id);
        foreach (var (tieId, winner) in answers)
        {
            if (!tiesById.TryGetValue(tieId, out var tie))
                throw new Refusal("This isn't one of today's matches. Choose one that is!");
            if (tie.StartsAt <= world.Now || tie.MatchesLeft == 0)
                throw new Refusal("These matches have begun. You can predict the next ones!");
            if (
                winner != ClubOf(tie.HomeId)
                && winner != ClubOf(tie.AwayId)
                && !(winner == Match.NoTeam && CanEndLevel(cup, tie))
            )
                throw new Refusal("Choose one of the two clubs.");
        }
        var sheet = world.PredictionSheets.Edit(
            SheetOf(manager, cup) ?? world.PredictionSheets.Add(new() { CupId = cup.Id, ManagerId = manager.Id })
        );
        sheet.Predictions.RemoveAll(tip => answers.ContainsKey(tip.TieId));
        sheet.Predictions.AddRange(
            answers.Select(answer => new Prediction { TieId = answer.Key, WinnerId = answer.Value })
        );
    }

    /// <summary>
    /// All managers who have made predictions in a cup, with their points, the best first. Empty before the first
    /// matches are over.
    /// </summary>
    public List<(Manager Manager, int Points)> Leaderboard(Cup cup)
    {
        var decided = (
            from round in Enumerable.Range(0, cup.Rounds)
            from tie in world.TiesIn[(cup.Id, round)]
            where tie.MatchesLeft == 0
            select tie
        ).ToDictionary(tie => tie.Id, tie => WinnerOf(cup, tie));
        if (decided.Count == 0)
            return [];
        var asked = Enumerable
            .Range(0, cup.Rounds)
            .SelectMany(round => TiesToPredict(null, cup, round))
            .Where(tie => decided.ContainsKey(tie.Id))
            .Select(tie =>
                (
                    tie.Id,
                    HasStrongerWon: decided[tie.Id] == ClubOf(tie.AwayId),
                    HasOtherWon: decided[tie.Id] == ClubOf(tie.HomeId)
                )
            )
            .ToList();
        var people =
            from sheet in world.PredictionSheetsIn[cup.Id]
            select (
                Manager: world.Managers[sheet.ManagerId],
                Points: sheet.Predictions.Count(tip => decided.GetValueOrDefault(tip.TieId) == tip.WinnerId)
            );
        var computers =
            from entry in world.EntriesIn[cup.Id]
            let manager = world.ManagerOf(entry.ClubId)
            where manager.IsComputer
            select (
                Manager: manager,
                Points: asked.Count(tie => PredictsStronger(manager, tie.Id) ? tie.HasStrongerWon : tie.HasOtherWon)
            );
        return
        [
            .. people
                .Concat(computers)
                .OrderByDescending(one => one.Points)
                .ThenBy(one => one.Manager.IsComputer)
                .ThenBy(one => one.Manager.Id),
        ];
    }

    static bool PredictsStronger(Manager computer, int tieId) =>
        new Dice((ulong)computer.Id << 32 | (uint)tieId).Chance(ChanceOfStronger);

    int WinnerOf(Cup cup, CupTie tie) =>
        CanEndLevel(cup, tie) && tie.HomeWins == tie.AwayWins ? Match.NoTeam : ClubOf(tie.WinnerId);

    /// <summary>Called when a round is decided, to tell managers how many of their predictions were right.</summary>
    public void NotifyOfResults(Cup cup)
    {
        var ties = world.TiesIn[(cup.Id, cup.Round)].ToDictionary(tie => tie.Id);
        string round = $"{YouthCup.In(world).Title}, {world.CupRounds.NameOf(cup, cup.Round)}";
        foreach (var sheet in world.PredictionSheetsIn[cup.Id])
        {
            var tips = sheet.Predictions.FindAll(tip => ties.ContainsKey(tip.TieId));
            int right = tips.Count(tip => WinnerOf(cup, ties[tip.TieId]) == tip.WinnerId);
            if (tips.Count > 0)
                world.Notices.Add(
                    world.Managers[sheet.ManagerId],
                    $"{right} of {Quantity.Of(tips.Count, "tip")} right · {round}",
                    PageNames.YouthCup,
                    urgentUntil: world.Now + CupNews.UrgentDuration
                );
        }
    }

    public void RemoveFor(Cup cup)
    {
        foreach (var sheet in world.PredictionSheetsIn[cup.Id])
            world.PredictionSheets.Remove(sheet);
    }
}

/// <summary>All predictions of a manager in one cup.</summary>
[StoredAs("TipSheet")]
sealed class PredictionSheet : Entity
{
    public int CupId,
        ManagerId;

    [JsonPropertyName("Tips")]
    public List<Prediction> Predictions = [];
}

[StoredAs("Tip")]
sealed class Prediction
{
    /// <summary>
    /// The ID of the tie, and that of the predicted winner: <see cref="Match.NoTeam"/> if neither side is expected to
    /// win.
    /// </summary>
    public int TieId,
        WinnerId;
}

sealed partial class World
{
    public Table<PredictionSheet> PredictionSheets => field ??= Table<PredictionSheet>();
    public Index<int, PredictionSheet> PredictionSheetsIn => field ??= PredictionSheets.IndexBy(sheet => sheet.CupId);
    public Index<(int CupId, int ManagerId), PredictionSheet> PredictionSheetsOf =>
        field ??= PredictionSheets.IndexBy(sheet => (sheet.CupId, sheet.ManagerId));
    public Predictions Predictions => field ??= Component<Predictions>();
}
