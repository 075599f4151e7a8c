namespace Vantrel.Server;

/// <summary>
/// Endpoints for the six players who play a manager's five-over matches, and for the eleven of a new manager's chases.
/// </summary>
sealed class FiveOverSideEndpoints : Endpoints
{
    public FiveOverSideEndpoints(World world)
        : base(world)
    {
        Map(ApiHelper.GetFiveOverLineup).To(OpenSquad);
        Map(ApiHelper.SaveFiveOverLineup).To(Save);
    }

    FiveOverLineupPage OpenSquad(Manager manager)
    {
        var page = CreateSquadPage(manager);
        DismissSuggestions(manager);
        return page;
    }

    /// <summary>
    /// Returns the squad: the six first, then those who complete the eleven, then the rest by their stars.
    /// </summary>
    FiveOverLineupPage CreateSquadPage(Manager manager)
    {
        var club = ClubOf(manager);
        var (missingPlayer, advice) = World.FiveOverSides.AdviceFor(manager);
        bool isOfEleven = IsNextMatchOfEleven(manager);
        var six = IdsOfSide(club, FiveOverSides.Size);
        var side = isOfEleven ? IdsOfSide(club, LineupRules.Eleven) : six;
        var squad = World.SideFor(manager, World.AvailableOf(club));
        foreach (var player in squad)
            player.IsSelected = side.Contains(player.Id);
        return new()
        {
            Players =
            [
                .. squad
                    .OrderByDescending(player => six.Contains(player.Id))
                    .ThenByDescending(player => player.IsSelected)
                    .ThenByDescending(player => player.Stars),
            ],
            StudentName = World.Academy.MissingStudentName(World.EligiblePlayersOf(club), club),
            IsElevenPlayerMatch = isOfEleven,
            MissingPlayerId = missingPlayer?.Id ?? 0,
            Advice = advice,
        };
    }

    List<int> IdsOfSide(Club club, int size) => World.FiveOverSides.SideOf(club, size).ConvertAll(player => player.Id);

    bool IsNextMatchOfEleven(Manager manager) => World.MatchKinds.Find<LadderMatches>().IsChase(manager);

    /// <summary>Saves the players whom a manager has chosen for five-over matches.</summary>
    ApiResponse Save(Manager manager, List<int> playerIds)
    {
        var chosenIds = playerIds.Distinct().ToList();
        bool isWholeSide =
            chosenIds.Count == FiveOverSides.Size
            || chosenIds.Count == LineupRules.Eleven && IsNextMatchOfEleven(manager);
        if (!isWholeSide)
            throw new Refusal($"Please select {FiveOverSides.Size} players!");
        EnsureAvailable(chosenIds, ClubOf(manager));
        World.Managers.Edit(manager).FiveOvers.PlayerIds = chosenIds;
        DismissSuggestions(manager);
        // choosing the six only counts as setting a line-up if there is no league match to set one for
        if (World.Preparations.NextMatchOf(manager) == null)
            World.Actions.Record(manager, Actions.SetLineup);
        return new();
    }

    /// <exception cref="Refusal">One of the players has left the club, or is at the academy.</exception>
    void EnsureAvailable(List<int> chosenIds, Club club)
    {
        int formerPlayerId = chosenIds.Find(id => !club.PlayerIds.Contains(id));
        if (formerPlayerId != 0)
        {
            string name = World.Cricketers.Find(formerPlayerId)?.Name ?? "One of them";
            throw new Refusal($"{name} doesn't play for you any more.");
        }
        var eligiblePlayers = World.EligiblePlayersOf(club);
        int studentId = chosenIds.Find(id => !eligiblePlayers.Exists(player => player.Id == id));
        if (studentId > 0)
            throw new Refusal(Refusals.PlayerAtAcademy(World.Cricketers[studentId].Name));
    }

    /// <summary>
    /// Remembers the players who would improve the six. The manager has now seen them in the squad, so the home page no
    /// longer suggests them.
    /// </summary>
    void DismissSuggestions(Manager manager)
    {
        var club = ClubOf(manager);
        var dismissedBefore = manager.FiveOvers.PassedOver;
        var suggested = World.FiveOverSides.FindBetterThanChosen(club).Select(player => player.Id);
        var dismissed = dismissedBefore.Union(suggested).Intersect(club.PlayerIds).ToList();
        // don't edit the record unless something has changed: if the manager's game is open on another machine, every
        // edit makes it reload its page
        if (!dismissed.SequenceEqual(dismissedBefore))
            World.Managers.Edit(manager).FiveOvers.PassedOver = dismissed;
    }
}
