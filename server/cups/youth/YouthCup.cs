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
    public static Cup Current(World world) =>
        world.CupsOf[(Kind, 0)] is var all && all.FindLast(cup => !cup.IsOpen) is { } drawn ? drawn : all[^1];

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
        bool plays = !current.IsOver && World.CupRounds.EntryOf(current, club) is { IsStillIn: true };
        var missed = World.CupRounds.EntryOf(next, club) is { } entry
            ? World.YouthSquads.BestPlayerMissingIn(entry)
            : null;
        string? squad =
            missed != null ? $"{missed.Name} could play in the Youth Cup"
            : !plays && CanStillEnter(club) ? "Enter your youngsters in the Youth Cup"
            : null;
        if (squad != null)
            return Task(squad, next.DrawnAt, PageArguments.Of(("open_squad_tab", true)));
        var missingTies = World.Predictions.MissingTiesOf(manager, current);
        return missingTies.Count == 0
            ? null
            : Task(
                $"Who will win? {Quantity.Of(missingTies.Count, "tip")} left for the Youth Cup",
                missingTies[0].StartsAt,
                new()
            );

        DashboardTask Task(string title, long until, PageArguments arguments) =>
            new()
            {
                Type = "YOUTH_CUP",
                Title = title,
                IconPath = "LeftMenu/LeftMenuIcons/left_menu_u20_cup",
                PageName = Page,
                PageArguments = arguments,
                TimeLeft = World.Clock.SecondsTo(until),
            };
    }

    /// <summary>False, because the school's trainer chooses the line-up.</summary>
    public override bool HasLineups => false;

    public override List<Cricketer> SquadOf(Club club, ClubMatch match) =>
        World.YouthSquads.SideOf(World.CupRounds.EntryOf(match, club)!);

    public override float StrengthOf(CupEntry entry) =>
        Strength.Of(World.YouthSquads.SideOf(entry).ConvertAll(World.CardOf)).Total;

    public override List<LossReason> WhyLost(DefeatAnalysis defeat, Manager manager)
    {
        int juniors = defeat.Eleven.Count(player => YouthSquads.IsJunior(player.Id));
        string words =
            $"{Quantity.Of(juniors, "junior")} from our school had to play. Our youth scout can find better players.";
        return juniors == 0
            ? [defeat.Outlook]
            :
            [
                defeat.Outlook,
                new()
                {
                    Text = words,
                    ButtonText = "Youth scout",
                    PageName = PageNames.Scout,
                },
            ];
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
