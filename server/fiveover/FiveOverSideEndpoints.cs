namespace Vantrel.Server;

/// <summary>
/// Endpoints for the six players who play a manager's five-over matches, and for the eleven of a new manager's chases.
/// </summary>
sealed class FiveOverSideEndpoints : Endpoints
{
    public FiveOverSideEndpoints(World world)
        : base(world)
    {
        Map(ApiHelper.GetFiveOverLineup).To(ShowSquad);
        Map(ApiHelper.SaveFiveOverLineup).To(Save);
    }

    /// <summary>
    /// Returns the squad: the six first, then those who complete the eleven, then the rest by their stars.
    /// </summary>
    FiveOverLineupPage ShowSquad(Manager manager)
    {
        var club = ClubOf(manager);
        var (missed, advice) = World.FiveOverSides.AdviceFor(manager);
        DismissSuggestions(manager);
        bool isOfEleven = IsNextMatchOfEleven(manager);
        var six = Ids(FiveOverSides.Size);
        var side = Ids(isOfEleven ? LineupRules.Eleven : FiveOverSides.Size);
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
            MissingPlayerId = missed?.Id ?? 0,
            Advice = advice,
        };

        List<int> Ids(int size) => World.FiveOverSides.Of(club, size).ConvertAll(player => player.Id);
    }

    bool IsNextMatchOfEleven(Manager manager) => World.MatchKinds.Find<LadderMatches>().IsChase(manager);

    ApiResponse Save(Manager manager, List<int> playerIds)
    {
        var chosen = playerIds.Distinct().ToList();
        if (chosen.Count != FiveOverSides.Size && !(chosen.Count == LineupRules.Eleven && IsNextMatchOfEleven(manager)))
            throw new Refusal($"Please select {FiveOverSides.Size} players!");
        if (chosen.Find(id => !ClubOf(manager).PlayerIds.Contains(id)) is not 0 and var gone)
            throw new Refusal($"{World.Cricketers.Find(gone)?.Name ?? "One of them"} doesn't play for you any more.");
        var ready = World.EligiblePlayersOf(ClubOf(manager));
        if (chosen.Find(id => !ready.Exists(player => player.Id == id)) is > 0 and var student)
            throw new Refusal(Refusals.PlayerAtAcademy(World.Cricketers[student].Name));
        World.Managers.Edit(manager).FiveOvers.PlayerIds = chosen;
        DismissSuggestions(manager);
        // choosing the six only counts as setting a line-up if there is no league match to set one for
        if (World.Preparations.NextMatchOf(manager) == null)
            World.Actions.Record(manager, Actions.SetLineup);
        return new();
    }

    /// <summary>
    /// Remembers the players who would improve the six. The manager has now seen them in the squad, so the home page no
    /// longer suggests them.
    /// </summary>
    void DismissSuggestions(Manager manager)
    {
        var club = ClubOf(manager);
        var known = manager.FiveOvers.PassedOver;
        List<int> seen =
        [
            .. known
                .Union(World.FiveOverSides.BetterThanChosen(club).Select(player => player.Id))
                .Intersect(club.PlayerIds),
        ];
        // don't edit the record unless something has changed: if the manager's game is open on another machine, every
        // edit makes it reload its page
        if (!seen.SequenceEqual(known))
            World.Managers.Edit(manager).FiveOvers.PassedOver = seen;
    }
}
