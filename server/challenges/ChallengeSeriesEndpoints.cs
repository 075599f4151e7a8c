namespace Vantrel.Server;

/// <summary>
/// Lets managers ask each other for a series of matches. <see cref="ChallengeEndpoints"/> handles the answer.
/// </summary>
sealed class ChallengeSeriesEndpoints : Endpoints
{
    public ChallengeSeriesEndpoints(World world)
        : base(world)
    {
        Map(ApiHelper.GetBilateralSeriesOptions).To(ShowOptions);
        Map(ApiHelper.SubmitBilateralSeries).To(SendRequest);
    }

    /// <summary>The start times offered for a series: twice as many as it has matches.</summary>
    List<long> TimeSlotsFor(Club own, Club other) =>
        World.FreeTimeSlots.Find(own, other, 2 * ClubRules.MatchesPerSeries);

    /// <summary>Shows the times, pitches and bounties that a manager can propose for a series.</summary>
    SeriesTermsData ShowOptions(Manager manager, int id)
    {
        var own = ClubOf(manager);
        var other = FindClub(id);
        // check this now, before the manager spends time on choosing pitches for all matches
        World.Challenges.EnsureNoOpenRequest(own, other, isSeries: true);
        var timeSlots = TimeSlotsFor(own, other);
        var unixTimes = timeSlots.ConvertAll(World.Clock.UnixOf);
        var bounties = World.ComputerRivals.FilterStakes(Challenges.Bounties, own, other);
        return new()
        {
            StartingTime = unixTimes[0],
            EndingTime = unixTimes[^1],
            TimeSlots = unixTimes,
            TimeSlotsTimeLeft = World.FreeTimeSlots.SecondsToChoose(timeSlots),
            TimeSlotDays = [.. unixTimes.Select(StartOfDay).Distinct()],
            IsAfterQualifiers = IsInQualifiers(own) || IsInQualifiers(other),
            ChallengedTeam = TeamCards.Create(other, World),
            BountyChoices =
            [
                .. bounties.Select(bounty => new LabelledNumber
                {
                    Value = bounty,
                    Label = Challenges.NameOfBounty(bounty),
                }),
            ],
            PitchTypes = Pitches
                .ListChoices()
                .ConvertAll(pitch => new PitchOption { Id = pitch.Id, Name = pitch.Name }),
        };
    }

    static long StartOfDay(long unixTime) => unixTime / WorldClock.Day * WorldClock.Day;

    bool IsInQualifiers(Club club) => World.Leagues.Find(club.LeagueId) is { Level: 1, IsOver: false };

    /// <param name="startTimes">The start times that the manager has chosen, in real Unix time.</param>
    ApiResponse SendRequest(
        Manager manager,
        int otherId,
        string name,
        int bounty,
        List<int> pitchIds,
        List<long> startTimes
    )
    {
        var own = ClubOf(manager);
        var other = FindClub(otherId);
        string defaultName = $"{own.Name} v {other.Name}";
        World.Challenges.EnsureNoOpenRequest(own, other, isSeries: true);
        name = World.PublicTexts.CheckOptional(manager, name, proposed: defaultName);
        if (!Challenges.Bounties.Contains(bounty))
            throw new Refusal("Choose one of the bounties.");
        if (startTimes.Distinct().Count() < ClubRules.MatchesPerSeries)
            throw new Refusal("Two matches can't start at the same time.");
        World.Challenges.SendRequest(
            new()
            {
                Kind = SeriesMatches.Kind,
                ChallengerId = own.Id,
                ChallengedId = other.Id,
                Bounty = bounty,
                Matches = PlanMatches(own, other, pitchIds, startTimes),
                Message = name == "" ? defaultName : name,
            }
        );
        return new() { Message = $"Your request is on its way to {other.Name}." };
    }

    /// <summary>Plans the matches of a series, in the order in which they begin. The clubs take turns as hosts.</summary>
    List<PlannedMatch> PlanMatches(Club own, Club other, List<int> pitchIds, List<long> startTimes)
    {
        var matches = new List<PlannedMatch>();
        var timeSlots = TimeSlotsFor(own, other);
        for (int i = 0; i < ClubRules.MatchesPerSeries; i++)
        {
            int pitchId = pitchIds.ElementAtOrDefault(i);
            if (!Pitches.Exists(pitchId))
                throw new Refusal("There is no such pitch.");
            // use the closest free time: the chosen one may have been taken, or have shifted because the world's clock
            // was paused
            long chosenTime = startTimes.ElementAtOrDefault(i);
            long timeSlot = timeSlots.MinBy(slot => Math.Abs(World.Clock.UnixOf(slot) - chosenTime));
            timeSlots.Remove(timeSlot);
            matches.Add(new() { PitchId = pitchId, StartsAt = timeSlot });
        }
        // the manager may have chosen a later time for the second match than for the third
        matches.Sort((one, next) => one.StartsAt.CompareTo(next.StartsAt));
        foreach (var (i, match) in matches.Index())
            match.HostId = i % 2 == 0 ? own.Id : other.Id;
        return matches;
    }
}
