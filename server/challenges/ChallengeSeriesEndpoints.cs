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
    List<long> TimeSlotsFor(Manager manager, Club other) =>
        World.FreeTimeSlots.Of(ClubOf(manager), other, 2 * ClubRules.MatchesPerSeries);

    SeriesTermsData ShowOptions(Manager manager, int id)
    {
        var other = FindClub(id);
        // check this now, before the manager spends time on choosing pitches for all matches
        World.Challenges.EnsureNoOpenRequest(ClubOf(manager), other, isSeries: true);
        var free = TimeSlotsFor(manager, other);
        var moments = free.ConvertAll(World.Clock.UnixOf);
        return new()
        {
            StartingTime = moments[0],
            EndingTime = moments[^1],
            TimeSlots = moments,
            TimeSlotsTimeLeft = World.FreeTimeSlots.SecondsToChoose(free),
            TimeSlotDays = [.. moments.Select(moment => moment / WorldClock.Day * WorldClock.Day).Distinct()],
            IsAfterQualifiers = new[] { ClubOf(manager), other }.Any(club =>
                World.Leagues.Find(club.LeagueId) is { Level: 1, IsOver: false }
            ),
            ChallengedTeam = TeamCards.Create(other, World),
            BountyChoices =
            [
                .. World
                    .ComputerRivals.FilterStakes(Challenges.Bounties, ClubOf(manager), other)
                    .Select(bounty => new LabelledNumber { Value = bounty, Label = Challenges.NameOfBounty(bounty) }),
            ],
            PitchTypes = Pitches.Choices().ConvertAll(pitch => new PitchOption { Id = pitch.Id, Name = pitch.Name }),
        };
    }

    ApiResponse SendRequest(Manager manager, int otherId, string name, int bounty, List<int> pitches, List<long> chosen)
    {
        var other = FindClub(otherId);
        string usual = $"{ClubOf(manager).Name} v {other.Name}";
        World.Challenges.EnsureNoOpenRequest(ClubOf(manager), other, isSeries: true);
        name = World.PublicTexts.Checked(manager, name, proposed: usual);
        if (!Challenges.Bounties.Contains(bounty))
            throw new Refusal("Choose one of the bounties.");
        if (chosen.Distinct().Count() < ClubRules.MatchesPerSeries)
            throw new Refusal("Two matches can't start at the same time.");
        var moments = TimeSlotsFor(manager, other);
        var matches = Enumerable
            .Range(0, ClubRules.MatchesPerSeries)
            .Select(i =>
            {
                int pitch = pitches.ElementAtOrDefault(i);
                long at = chosen.ElementAtOrDefault(i);
                // use the closest free time: the chosen one may have been taken, or have shifted because the world's
                // clock was paused
                long moment = moments.MinBy(moment => Math.Abs(World.Clock.UnixOf(moment) - at));
                moments.Remove(moment);
                return new PlannedMatch
                {
                    HostId = i % 2 == 0 ? manager.ClubId : other.Id,
                    PitchId = Pitches.Exists(pitch) ? pitch : throw new Refusal("There is no such pitch."),
                    StartsAt = moment,
                };
            })
            .OrderBy(match => match.StartsAt)
            .ToList();
        World.Challenges.SendRequest(
            new()
            {
                Kind = SeriesMatches.Kind,
                ChallengerId = manager.ClubId,
                ChallengedId = other.Id,
                Bounty = bounty,
                Matches = matches,
                Message = name == "" ? usual : name,
            }
        );
        return new() { Message = $"Your request is on its way to {other.Name}." };
    }
}
