namespace Vantrel.Server;

/// <summary>
/// Managers foretell who wins in the <see cref="YouthCup"/>, until the matches begin. Each right tip is a point. The computers of the cup tip too:
/// what they say follows from who they are, so nobody stores it.
/// </summary>
sealed class Tips(World world)
{
    public const int Questions = 8;

    /// <summary>So often a computer manager believes in the stronger side.</summary>
    const float Sense = .65f;

    /// <summary>What there is to foretell of a round: the manager's own match, then those of the strongest clubs.</summary>
    public List<CupTie> AskedOf(Manager? manager, Cup cup, int round) =>
    [
        .. world.TiesIn[(cup.Id, round)]
            .OrderByDescending(tie => manager != null && (ClubOf(tie.HomeId) == manager.ClubId || ClubOf(tie.AwayId) == manager.ClubId))
            .ThenByDescending(tie => world.CupEntries[tie.HomeId].Strength + world.CupEntries[tie.AwayId].Strength).ThenBy(tie => tie.Id).Take(Questions),
    ];

    /// <summary>The matches of the next day, as long as they haven't begun.</summary>
    public List<CupTie> OpenTo(Manager manager, Cup cup) => AskedOf(manager, cup, cup.Round).FindAll(tie => tie.MatchesLeft > 0 && tie.StartsAt > world.Now);

    /// <summary>Those about which he hasn't said anything yet. Who has never foretold anything in this cup isn't asked to.</summary>
    public List<CupTie> MissingOf(Manager manager, Cup cup) =>
        SheetOf(manager, cup) is not { } sheet ? [] : OpenTo(manager, cup).FindAll(tie => !sheet.Tips.Exists(tip => tip.TieId == tie.Id));

    int ClubOf(int entryId) => world.CupEntries[entryId].ClubId;

    /// <summary>Whether it can end without a winner.</summary>
    public bool AllowsTie(Cup cup, CupTie tie) => tie.Round < world.CupRounds.KindOf(cup).GroupRounds;

    public TipSheet? SheetOf(Manager manager, Cup cup) => world.TipSheetsOf[(cup.Id, manager.Id)].FirstOrDefault();

    /// <param name="answers">The club that wins, or <see cref="Match.NoTeam"/>, for each tie.</param>
    public void Enter(Manager manager, Cup cup, Dictionary<int, int> answers)
    {
        var asked = AskedOf(manager, cup, cup.Round).ToDictionary(tie => tie.Id);
        foreach (var (tieId, winner) in answers)
        {
            if (!asked.TryGetValue(tieId, out var tie)) throw new Refusal("This match isn't among those of the day. Choose one that is!");
            if (tie.StartsAt <= world.Now || tie.MatchesLeft == 0) throw new Refusal("These matches have begun. The next ones are waiting for you!");
            if (winner != ClubOf(tie.HomeId) && winner != ClubOf(tie.AwayId) && !(winner == Match.NoTeam && AllowsTie(cup, tie)))
                throw new Refusal("Choose one of the two clubs.");
        }
        var sheet = world.TipSheets.Change(SheetOf(manager, cup) ?? world.TipSheets.Add(new() { CupId = cup.Id, ManagerId = manager.Id }));
        sheet.Tips.RemoveAll(tip => answers.ContainsKey(tip.TieId));
        sheet.Tips.AddRange(answers.Select(answer => new Tip { TieId = answer.Key, WinnerId = answer.Value }));
    }

    /// <summary>All who have tipped in a cup with their points, the best first; nobody before the first matches.</summary>
    public List<(Manager Manager, int Points)> Board(Cup cup)
    {
        var decided = (from round in Enumerable.Range(0, cup.Rounds)
                       from tie in world.TiesIn[(cup.Id, round)]
                       where tie.MatchesLeft == 0
                       select tie).ToDictionary(tie => tie.Id, tie => WinnerOf(cup, tie));
        if (decided.Count == 0) return [];
        var asked = Enumerable.Range(0, cup.Rounds).SelectMany(round => AskedOf(null, cup, round)).Where(tie => decided.ContainsKey(tie.Id))
            .Select(tie => (tie.Id, HasStrongerWon: decided[tie.Id] == ClubOf(tie.AwayId), HasOtherWon: decided[tie.Id] == ClubOf(tie.HomeId))).ToList();
        var people = from sheet in world.TipSheetsIn[cup.Id]
                     select (Manager: world.Managers[sheet.ManagerId], Points: sheet.Tips.Count(tip => decided.GetValueOrDefault(tip.TieId) == tip.WinnerId));
        var computers = from entry in world.EntriesIn[cup.Id]
                        let manager = world.ManagerOf(entry.ClubId)
                        where manager.IsComputer
                        select (Manager: manager, Points: asked.Count(tie => BelievesInTheStronger(manager, tie.Id) ? tie.HasStrongerWon : tie.HasOtherWon));
        return [.. people.Concat(computers).OrderByDescending(one => one.Points).ThenBy(one => one.Manager.IsComputer).ThenBy(one => one.Manager.Id)];
    }

    static bool BelievesInTheStronger(Manager computer, int tieId) => new Dice((ulong)computer.Id << 32 | (uint)tieId).Chance(Sense);

    int WinnerOf(Cup cup, CupTie tie) => AllowsTie(cup, tie) && tie.HomeWins == tie.AwayWins ? Match.NoTeam : ClubOf(tie.WinnerId);

    /// <summary>A round is decided: whoever has tipped hears how much of it was right.</summary>
    public void TellRound(Cup cup)
    {
        var ties = world.TiesIn[(cup.Id, cup.Round)].ToDictionary(tie => tie.Id);
        string round = $"{YouthCup.In(world).Title}, {world.CupRounds.NameOf(cup, cup.Round)}";
        foreach (var sheet in world.TipSheetsIn[cup.Id])
        {
            var tips = sheet.Tips.FindAll(tip => ties.ContainsKey(tip.TieId));
            int right = tips.Count(tip => WinnerOf(cup, ties[tip.TieId]) == tip.WinnerId);
            if (tips.Count > 0) world.Notices.Tell(
                world.Managers[sheet.ManagerId], $"{right} of {Quantity.Of(tips.Count, "tip")} right · {round}", PageNames.YouthCup,
                urgentUntil: world.Now + CupNews.Fresh);
        }
    }

    public void Forget(Cup cup)
    {
        foreach (var sheet in world.TipSheetsIn[cup.Id]) world.TipSheets.Remove(sheet);
    }
}

/// <summary>All that a manager has foretold in one cup.</summary>
sealed class TipSheet : Entity
{
    public int CupId, ManagerId;
    public List<Tip> Tips = [];
}

sealed class Tip
{
    /// <summary>The winner is a club, or <see cref="Match.NoTeam"/>.</summary>
    public int TieId, WinnerId;
}

sealed partial class World
{
    public Table<TipSheet> TipSheets => field ??= Table<TipSheet>();
    public Index<int, TipSheet> TipSheetsIn => field ??= TipSheets.By(sheet => sheet.CupId);
    public Index<(int CupId, int ManagerId), TipSheet> TipSheetsOf => field ??= TipSheets.By(sheet => (sheet.CupId, sheet.ManagerId));
    public Tips Tips => field ??= Part<Tips>();
}
