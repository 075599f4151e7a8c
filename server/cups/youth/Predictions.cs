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
    /// <param name="manager">Null for computer managers, who only predict the matches of the strongest clubs.</param>
    public List<CupTie> TiesToPredict(Manager? manager, Cup cup, int round) =>
        [
            .. world
                .TiesIn[(cup.Id, round)]
                .OrderByDescending(tie => manager != null && IsPlaying(manager.ClubId, tie))
                .ThenByDescending(tie => world.CupEntries[tie.HomeId].Strength + world.CupEntries[tie.AwayId].Strength)
                .ThenBy(tie => tie.Id)
                .Take(QuestionsPerRound),
        ];

    /// <summary>
    /// The matches of the current round that a manager can still predict, because they haven't begun.
    /// </summary>
    public List<CupTie> PredictableTiesFor(Manager manager, Cup cup) =>
        TiesToPredict(manager, cup, cup.Round).FindAll(CanBePredicted);

    /// <summary>
    /// The matches that a manager can still predict, but hasn't yet. Empty for managers who haven't made any
    /// predictions in this cup, so that they aren't reminded.
    /// </summary>
    public List<CupTie> MissingTiesOf(Manager manager, Cup cup)
    {
        if (SheetOf(manager, cup) is not { } sheet)
            return [];
        var predictedIds = sheet.Predictions.ConvertAll(prediction => prediction.TieId);
        return PredictableTiesFor(manager, cup).FindAll(tie => !predictedIds.Contains(tie.Id));
    }

    int ClubIdOf(int entryId) => world.CupEntries[entryId].ClubId;

    bool IsPlaying(int clubId, CupTie tie) => ClubIdOf(tie.HomeId) == clubId || ClubIdOf(tie.AwayId) == clubId;

    /// <summary>Whether a match can end without a winner.</summary>
    public bool CanEndLevel(Cup cup, CupTie tie) => world.CupRounds.KindOf(cup).IsGroupRound(tie.Round);

    public PredictionSheet? SheetOf(Manager manager, Cup cup) =>
        world.PredictionSheetsOf[(cup.Id, manager.Id)].FirstOrDefault();

    /// <param name="answers">For the ID of each tie, the ID of the predicted winner, or <see cref="Match.NoTeam"/> if
    /// neither side is expected to win.</param>
    public void Submit(Manager manager, Cup cup, Dictionary<int, int> answers)
    {
        var tiesById = TiesToPredict(manager, cup, cup.Round).ToDictionary(tie => tie.Id);
        foreach (var (tieId, winnerId) in answers)
        {
            if (!tiesById.TryGetValue(tieId, out var tie))
                throw new Refusal("This isn't one of today's matches. Choose one that is!");
            CheckAnswer(cup, tie, winnerId);
        }
        var sheet = SheetOf(manager, cup)
            ?? world.PredictionSheets.Add(new() { CupId = cup.Id, ManagerId = manager.Id });
        world.PredictionSheets.Edit(sheet);
        sheet.Predictions.RemoveAll(prediction => answers.ContainsKey(prediction.TieId));
        foreach (var (tieId, winnerId) in answers)
            sheet.Predictions.Add(new() { TieId = tieId, WinnerId = winnerId });
    }

    /// <exception cref="Refusal">It's too late to predict the match, or it can't end like this.</exception>
    void CheckAnswer(Cup cup, CupTie tie, int winnerId)
    {
        if (!CanBePredicted(tie))
            throw new Refusal("These matches have begun. You can predict the next ones!");
        bool isPossibleTie = winnerId == Match.NoTeam && CanEndLevel(cup, tie);
        if (!isPossibleTie && !IsPlaying(winnerId, tie))
            throw new Refusal("Choose one of the two clubs.");
    }

    /// <summary>Whether a match hasn't begun.</summary>
    bool CanBePredicted(CupTie tie) => tie.MatchesLeft > 0 && tie.StartsAt > world.Now;

    /// <summary>
    /// All managers who have made predictions in a cup, with their points, the best first. Empty before the first
    /// matches are over.
    /// </summary>
    public List<(Manager Manager, int Points)> RankManagers(Cup cup)
    {
        var winnersByTie = Enumerable
            .Range(0, cup.Rounds)
            .SelectMany(round => world.TiesIn[(cup.Id, round)])
            .Where(tie => tie.MatchesLeft == 0)
            .ToDictionary(tie => tie.Id, tie => WinnerOf(cup, tie));
        if (winnersByTie.Count == 0)
            return [];
        return
        [
            .. PointsOfHumans(cup, winnersByTie)
                .Concat(PointsOfComputers(cup, winnersByTie))
                .OrderByDescending(row => row.Points)
                .ThenBy(row => row.Manager.IsComputer)
                .ThenBy(row => row.Manager.Id),
        ];
    }

    /// <summary>Compares the stored predictions with the results.</summary>
    IEnumerable<(Manager Manager, int Points)> PointsOfHumans(Cup cup, Dictionary<int, int> winnersByTie)
    {
        return world
            .PredictionSheetsIn[cup.Id]
            .Select(sheet => (world.Managers[sheet.ManagerId], sheet.Predictions.Count(IsRight)));

        bool IsRight(Prediction prediction) => winnersByTie.GetValueOrDefault(prediction.TieId) == prediction.WinnerId;
    }

    /// <summary>
    /// Works out what the computer managers in the cup have predicted, and compares that with the results.
    /// </summary>
    IEnumerable<(Manager Manager, int Points)> PointsOfComputers(Cup cup, Dictionary<int, int> winnersByTie)
    {
        var finishedTies = Enumerable
            .Range(0, cup.Rounds)
            .SelectMany(round => TiesToPredict(manager: null, cup, round))
            .Where(tie => winnersByTie.ContainsKey(tie.Id))
            .ToList();
        return world
            .EntriesIn[cup.Id]
            .Select(entry => world.ManagerOf(entry.ClubId))
            .Where(manager => manager.IsComputer)
            .Select(manager =>
                (manager, finishedTies.Count(tie => PredictionOf(manager, tie) == winnersByTie[tie.Id]))
            );
    }

    /// <summary>The ID of the club that a computer manager expects to win.</summary>
    int PredictionOf(Manager computer, CupTie tie)
    {
        // the seed gives the manager the same opinion on this match every time
        bool expectsStronger = new Dice((ulong)computer.Id << 32 | (uint)tie.Id).Chance(ChanceOfStronger);
        int strongerId = tie.AwayId;
        int weakerId = tie.HomeId;
        return ClubIdOf(expectsStronger ? strongerId : weakerId);
    }

    /// <summary>The ID of the club that has won, or <see cref="Match.NoTeam"/>.</summary>
    int WinnerOf(Cup cup, CupTie tie) =>
        CanEndLevel(cup, tie) && tie.HomeWins == tie.AwayWins ? Match.NoTeam : ClubIdOf(tie.WinnerId);

    /// <summary>Called when a round is decided, to tell managers how many of their predictions were right.</summary>
    public void NotifyOfResults(Cup cup)
    {
        var ties = world.TiesIn[(cup.Id, cup.Round)].ToDictionary(tie => tie.Id);
        string round = $"{YouthCup.In(world).Title}, {world.CupRounds.NameOf(cup, cup.Round)}";
        foreach (var sheet in world.PredictionSheetsIn[cup.Id])
        {
            var predictions = sheet.Predictions.FindAll(prediction => ties.ContainsKey(prediction.TieId));
            if (predictions.Count == 0)
                continue;
            int right = predictions.Count(prediction => WinnerOf(cup, ties[prediction.TieId]) == prediction.WinnerId);
            world.Notices.Add(
                world.Managers[sheet.ManagerId],
                $"{right} of {Quantity.Of(predictions.Count, "tip")} right · {round}",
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
