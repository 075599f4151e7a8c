namespace Vantrel.Server;

/// <summary>Finds times at which two clubs can play each other.</summary>
sealed class FreeTimeSlots(World world)
{
    /// <summary>The next free times that both clubs have for a match, in world time.</summary>
    /// <param name="besideQualifiers">Whether to ignore matches in the qualifiers, which follow each other so closely
    /// that no time would be free.</param>
    public List<long> Find(Club one, Club other, int count, bool besideQualifiers = false)
    {
        const int Length = ClubLeague.MatchLength;
        long nextLeagueStart = Math.Min(NextLeagueStartOf(one), NextLeagueStartOf(other));
        var takenTimes = StartTimesOf(one, besideQualifiers).Concat(StartTimesOf(other, besideQualifiers)).ToHashSet();
        var freeTimes = new List<long>();
        long firstSlot = (world.Now + Challenges.PreparationTime) / Length + 1;
        for (long slot = firstSlot; freeTimes.Count < count; slot++)
        {
            long time = slot * Length;
            if (!IsTaken(time) && !IsReserved(time))
                freeTimes.Add(time);
        }
        return freeTimes;

        bool IsTaken(long time) => takenTimes.Any(takenTime => Math.Abs(takenTime - time) < Length);

        // the fixtures of a club's next league aren't known yet, but all league matches begin when an in-game day does:
        // from the start of that league, these times are kept free
        bool IsReserved(long time) => time >= nextLeagueStart && time % WorldClock.Day == 0;
    }

    /// <summary>
    /// Real seconds until the first of the offered times is too close for the managers to prepare for the match.
    /// </summary>
    public int SecondsToChoose(List<long> moments) => world.Clock.SecondsTo(moments[0] - Challenges.PreparationTime);

    long NextLeagueStartOf(Club club) =>
        world.Leagues.Find(club.LeagueId) is { } league ? world.Seasons.EndOf(league) : world.Seasons.End;

    /// <summary>
    /// The start times of a club's matches, including playoffs and cup rounds that it may reach, and matches that have
    /// only been requested so far.
    /// </summary>
    /// <param name="besideQualifiers">Whether to ignore matches in the qualifiers.</param>
    IEnumerable<long> StartTimesOf(Club club, bool besideQualifiers)
    {
        var league = world.Leagues.Find(club.LeagueId);
        bool ignoresLeague = besideQualifiers && league is { IsEntryLevel: true };
        var requested = world
            .SentChallengesOf(club.Id)
            .Concat(world.ReceivedChallengesOf(club.Id))
            .SelectMany(challenge => challenge.Matches)
            .Select(match => match.StartsAt);
        var planned = world
            .MatchesOf(club.Id)
            .Where(match => match.Status != MatchStatus.Ended)
            .Where(match => !ignoresLeague || match.LeagueId != club.LeagueId)
            .Select(match => match.StartsAt);
        var times = planned.Concat(world.CupRounds.MatchTimesOf(club)).Concat(requested);
        if (league == null || ignoresLeague)
            return times;
        int roundsLeft = league.AllRounds - league.RoundsPlayed;
        var leagueRounds = Enumerable.Range(league.RoundsPlayed, roundsLeft).Select(league.StartOf);
        return times.Concat(leagueRounds);
    }
}

sealed partial class World
{
    public FreeTimeSlots FreeTimeSlots => field ??= Component<FreeTimeSlots>();
}
