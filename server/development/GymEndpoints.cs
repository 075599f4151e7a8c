namespace Vantrel.Server;

/// <summary>Endpoints for the gym page, and for gym sessions.</summary>
sealed class GymEndpoints : Endpoints
{
    public GymEndpoints(World world)
        : base(world)
    {
        Map(ApiHelper.GetGymPageData).To(Show);
        Map((Dictionary<int, int> sessions, int report) => ApiHelper.UseGymSlots(sessions, report)).To(Train);
    }

    GymPageData Show(Manager manager)
    {
        var club = ClubOf(manager);
        var page = new GymPageData
        {
            ShowPreparationPopup = true,
            IsBeforeFirstMatch = World.Preparations.IsBeforeFirstMatch(manager),
            Players = [.. World.SquadFor(manager, club).OrderByDescending(player => player.SkillIndex)],
            PlayerIdsByNeed = [.. World.Gym.PlayersByNeed(club).Select(player => player.Id)],
            Slots = new()
            {
                FreeSlots = World.Gym.FreeSlotsOf(club),
                TotalSlots = World.Gym.TotalSlotsOf(club),
                SessionPrice = Gym.Price,
                SecondsPerSlot = World.Clock.SecondsTo(World.Now + Gym.SlotRefillTime),
                SecondsUntilFull = World.Clock.SecondsTo(club.GymFullAt),
            },
            FitnessGainsByLevel = [.. Gym.Gains],
            AvailableMoney = World.Bank.FreeMoneyOf(club),
            MaxFitnessPoints = World.Gym.MaxFitnessOf(club),
            IsLocked = !Reputations.HasUnlocked(manager, Feature.Gym),
        };
        return World.Preparations.AddBarTo(page, manager);
    }

    /// <param name="sessions">The number of sessions for each player ID.</param>
    /// <param name="report">The number of this report, or 0 if it has none.</param>
    ApiResponse Train(Manager manager, Dictionary<int, int> sessions, int report)
    {
        if (!Reputations.HasUnlocked(manager, Feature.Gym))
            throw new Refusal(FeatureDescriptions.UnlockedAt(Gym.MinLevel));
        // the game sends a report again if the response was late or lost. The copy may even arrive after the next report
        var book = manager.Gym;
        if (report > 0 && (report == book.LastReport || report == book.ReportBefore))
            return new();
        var club = ClubOf(manager);
        // players who have left the club in the meantime are skipped, so that the others still get their sessions
        var wanted = sessions
            .Where(entry => club.PlayerIds.Contains(entry.Key))
            .Select(entry => (World.Cricketers[entry.Key], entry.Value));
        World.Gym.Train(club, wanted);
        World.Managers.Edit(manager);
        book.ReportBefore = book.LastReport;
        book.LastReport = report;
        return new();
    }
}

/// <summary>The gym data that is stored for each manager.</summary>
sealed class GymBook : IManagerData
{
    /// <summary>
    /// The numbers of the last two gym reports that the manager's game sent. Used to recognise repeated reports.
    /// </summary>
    public int LastReport,
        ReportBefore;

    public IManagerData Import(ImportContext context) => this;
}

sealed partial class Manager
{
    public GymBook Gym = new();
}
