namespace Vantrel.Server;

/// <summary>The cup of the under-20s in the first half of a season. Managers enter their youngsters, and the juniors of the club's school join them.</summary>
sealed class YouthCup(World world) : GroupCup(world)
{
    public const string Kind = "YOUTH_CUP";

    public override string Name => Kind;
    public override string Initials => "Y";
    public override string Title => "Youth Cup";
    public override string Page => PageNames.YouthCup;
    public override int MinLevel => Reputations.LevelOf(Feature.U20Cup);
    public override int MaxEntries => 512;

    protected override int DrawTimeInSeason => 12 * WorldClock.Hour;
    protected override int ToFirstRound => 22 * WorldClock.Hour;

    public static YouthCup In(World world) => world.MatchKinds.Find<YouthCup>();

    /// <summary>The cup that is being played or was played last; before the first draw, the one that is open to entries.</summary>
    public static Cup Current(World world) => world.CupsOf[(Kind, 0)] is var all && all.FindLast(cup => !cup.IsOpen) is { } drawn ? drawn : all[^1];

    public static bool IsKnownTo(Manager manager) => Reputations.HasUnlocked(manager, Feature.U20Cup);

    /// <summary>Whether a club can still enter the next cup and has players who are young enough.</summary>
    bool WaitsFor(Club club)
    {
        var open = World.CupRounds.NextCupOf(this);
        return World.CupRounds.EntryOf(open, club) == null && WhyNotEnter(club, open) == "" && World.YouthSquads.YoungstersOf(club, open).Count > 0;
    }

    /// <summary>
    /// The manager's task for this cup: to enter their young players in the next one, to add a player who is missing there, or to predict matches if they
    /// have already done so in this cup. Null if there is nothing to do.
    /// </summary>
    public DashboardUrgentTask? TaskOf(Manager manager)
    {
        var (club, current, next) = (World.Clubs[manager.ClubId], Current(World), World.CupRounds.NextCupOf(this));
        bool plays = !current.IsOver && World.CupRounds.EntryOf(current, club) is { IsStillIn: true };
        var missed = World.CupRounds.EntryOf(next, club) is { } entry ? World.YouthSquads.BestPlayerMissingIn(entry) : null;
        string? squad = missed != null ? $"{missed.Name} could play in the Youth Cup"
            : !plays && WaitsFor(club) ? "Enter your youngsters in the Youth Cup" : null;
        if (squad != null) return Task(squad, next.DrawnAt, BundleData.Of(("open_squad_tab", true)));
        var open = World.Predictions.MissingTiesOf(manager, current);
        return open.Count == 0 ? null : Task($"Who wins? {Quantity.Of(open.Count, "tip")} for the Youth Cup", open[0].StartsAt, new());

        DashboardUrgentTask Task(string title, long until, BundleData way) => new()
        {
            Type = "YOUTH_CUP", Title = title, IconPath = "LeftMenu/LeftMenuIcons/left_menu_u20_cup", PrefabPath = Page, BundleData = way,
            TimeLeft = World.Clock.SecondsTo(until),
        };
    }

    /// <summary>False: the trainer of the school chooses the line-up.</summary>
    public override bool HasLineups => false;

    public override List<Cricketer> SquadOf(Club club, LeagueMatch match) => World.YouthSquads.SideOf(World.CupRounds.EntryOf(match, club)!);

    public override float StrengthOf(CupEntry entry) => Strength.Of(World.YouthSquads.SideOf(entry).ConvertAll(World.CardOf)).Total;

    public override List<LossReasonDataRow> WhyLost(DefeatAnalysis defeat, Manager manager)
    {
        int juniors = defeat.Eleven.Count(player => YouthSquads.IsJunior(player.Id));
        string words = $"{Quantity.Of(juniors, "junior")} of the school had to play. Your youth scout finds better ones.";
        return juniors == 0 ? [defeat.Outlook] : [defeat.Outlook, new() { TextMessage = words, ButtonText = "Youth scout", PrefabPath = PageNames.Scout }];
    }

    /// <summary>Draws the cup even if no manager has entered, so that there are always matches to predict.</summary>
    public override List<CupEntry> Draw(Cup cup, List<CupEntry> entered) => DrawByStrength(cup, entered, FieldSizeFor(entered.Count));

    public override void OnTieCompleted(Cup cup, CupTie tie)
    {
        // once for all ties of the round
        if (tie == World.TiesIn[(cup.Id, cup.Round)][0]) World.Predictions.NotifyOfResults(cup);
    }

    public override string TrophyOf(Cup cup, int place) => place == 1 ? "u20" : "";

    public override void OnRemoved(Cup cup) => World.Predictions.RemoveFor(cup);
}
