namespace Vantrel.Server;

/// <summary>
/// The under-20 cup in the first half of a season. Managers enter their youngsters, and juniors from the club's school
/// complete the team.
/// </summary>
sealed class YouthCup(World world) : GroupCup(world)
{
    public const string Kind = "YOUTH_CUP";

    public override string Name => Kind;
    public override string Initials => "Y";
    public override string Title => "Youth Cup";
    public override string Page => PageNames.YouthCup;
    public override int MinLevel => Reputations.LevelOf(Feature.YouthCup);
    public override int MaxEntries => 512;

    protected override int DrawTimeInSeason => 12 * WorldClock.Hour;
    protected override int TimeFromDrawToFirstRound => 22 * WorldClock.Hour;

    public static YouthCup In(World world) => world.MatchKinds.Find<YouthCup>();

    /// <summary>
    /// The cup that is being played or was played last. Before the first draw, the cup that is open for entries.
    /// </summary>
    public static Cup Current(World world)
    {
        var cups = world.CupsOf[(Kind, 0)];
        return cups.FindLast(cup => !cup.IsOpen) ?? cups[^1];
    }

    public static bool IsKnownTo(Manager manager) => Reputations.HasUnlocked(manager, Feature.YouthCup);

    /// <summary>Whether a club can still enter the next cup and has players who are young enough.</summary>
    bool CanStillEnter(Club club)
    {
        var open = World.CupRounds.NextCupOf(this);
        return World.CupRounds.EntryOf(open, club) == null
            && WhyNotEnter(club, open) == ""
            && World.YouthSquads.YoungstersOf(club, open).Count > 0;
    }

    /// <summary>
    /// The manager's urgent task for the Youth Cup: to enter young players in the next cup, to add a player who is
    /// missing from the entry, or to predict more matches of the current cup. Null if there is nothing to do.
    /// </summary>
    public DashboardTask? TaskOf(Manager manager)
    {
        var club = World.Clubs[manager.ClubId];
        var current = Current(World);
        var next = World.CupRounds.NextCupOf(this);
        if (DescribeSquadTask(club, current, next) is { } squadTask)
            return CreateTask(squadTask, next.DrawnAt, PageArguments.Of(("open_squad_tab", true)));
        var missingTies = World.Predictions.MissingTiesOf(manager, current);
        if (missingTies.Count == 0)
            return null;
        string tips = Quantity.Of(missingTies.Count, "tip");
        return CreateTask($"Who will win? {tips} left for the Youth Cup", missingTies[0].StartsAt, new());
    }

    /// <summary>
    /// Tells a manager to enter a squad in the next cup, or to add a player to it. Null if there is nothing to do.
    /// </summary>
    string? DescribeSquadTask(Club club, Cup current, Cup next)
    {
        var entry = World.CupRounds.EntryOf(next, club);
        var missingPlayer = entry == null ? null : World.YouthSquads.BestPlayerMissingIn(entry);
        if (missingPlayer != null)
            return $"{missingPlayer.Name} could play in the Youth Cup";
        bool isPlaying = !current.IsOver && World.CupRounds.EntryOf(current, club) is { IsStillIn: true };
        return !isPlaying && CanStillEnter(club) ? "Enter your youngsters in the Youth Cup" : null;
    }

    DashboardTask CreateTask(string title, long until, PageArguments arguments) =>
        new()
        {
            Type = "YOUTH_CUP",
            Title = title,
            IconPath = "LeftMenu/LeftMenuIcons/left_menu_u20_cup",
            PageName = Page,
            PageArguments = arguments,
            TimeLeft = World.Clock.SecondsTo(until),
        };

    /// <summary>False, because the school's trainer chooses the line-up.</summary>
    public override bool HasLineups => false;

    public override List<Cricketer> SquadOf(Club club, ClubMatch match) =>
        World.YouthSquads.SideOf(World.CupRounds.EntryOf(match, club)!);

    public override float StrengthOf(CupEntry entry) =>
        Strength.Of(World.YouthSquads.SideOf(entry).ConvertAll(World.CardOf)).Total;

    public override List<LossReason> WhyLost(DefeatAnalysis defeat, Manager manager)
    {
        var reasons = new List<LossReason> { defeat.Outlook };
        int juniors = defeat.Eleven.Count(player => YouthSquads.IsJunior(player.Id));
        if (juniors > 0)
            reasons.Add(
                new()
                {
                    Text =
                        $"{Quantity.Of(juniors, "junior")} from our school had to play. Our youth scout can find better players.",
                    ButtonText = "Youth scout",
                    PageName = PageNames.Scout,
                }
            );
        return reasons;
    }

    /// <summary>Draws the cup even if no manager has entered, so that there are always matches to predict.</summary>
    public override List<CupEntry> Draw(Cup cup, List<CupEntry> entered) =>
        DrawByStrength(cup, entered, FieldSizeFor(entered.Count));

    public override void OnTieCompleted(Cup cup, CupTie tie)
    {
        // notify managers once per round, not for each tie
        if (tie == World.TiesIn[(cup.Id, cup.Round)][0])
            World.Predictions.NotifyOfResults(cup);
    }

    public override string TrophyOf(Cup cup, int place) => place == 1 ? "u20" : "";

    public override void OnRemoved(Cup cup) => World.Predictions.RemoveFor(cup);
}
