namespace Vantrel.Server;

/// <summary>Finds times at which two clubs can play each other.</summary>
sealed class FreeTimeSlots(World world)
{
    /// <summary>The next free times that both clubs have for a match, in world time.</summary>
    /// <param name="besideQualifiers">Whether to ignore matches in the qualifiers, which follow each other so closely
    /// that no time would be free.</param>
    public List<long> Of(Club one, Club other, int count, bool besideQualifiers = false)
    {
        const int Length = ClubLeague.MatchLength;
        long start = world.Calendar.SeasonStart;
        long first = (world.Now + Challenges.PreparationTime - start) / Length + 1;
        long unknown = Math.Min(NextLeagueOf(one), NextLeagueOf(other));
        var taken = MatchesAhead(one, besideQualifiers).Concat(MatchesAhead(other, besideQualifiers)).ToHashSet();
        return
        [
            .. Enumerable
                .Range(0, int.MaxValue)
                .Select(i => start + (first + i) * Length)
                // the fixtures of a club's next league aren't known yet, but its matches will begin when an in-game day
                // does: keep these times free
                .Where(moment =>
                    (moment < unknown || (moment - start) % WorldClock.Day != 0)
                    && !taken.Any(match => Math.Abs(match - moment) < Length)
                )
                .Take(count),
        ];
    }

    /// <summary>
    /// Real seconds until the first of the offered times is too close for the managers to prepare for the match.
    /// </summary>
    public int SecondsToChoose(List<long> moments) => world.Clock.SecondsTo(moments[0] - Challenges.PreparationTime);

    long NextLeagueOf(Club club) =>
        world.Leagues.Find(club.LeagueId) is { } league ? world.Seasons.NextOf(league) : world.Seasons.End;

    /// <summary>
    /// The start times of a club's matches, including playoffs and cup rounds that it may reach, and matches that have
    /// only been requested so far.
    /// </summary>
    IEnumerable<long> MatchesAhead(Club club, bool besideQualifiers)
    {
        var asked = world
            .SentChallengesOf(club.Id)
            .Concat(world.ReceivedChallengesOf(club.Id))
            .SelectMany(challenge => challenge.Matches)
            .Select(match => match.StartsAt);
        var league = world.Leagues.Find(club.LeagueId);
        bool isBeside = besideQualifiers && league?.Level == 1;
        var planned = world
            .MatchesOf(club.Id)
            .Where(match => match.Status != MatchStatus.Ended && !(isBeside && match.LeagueId == club.LeagueId))
            .Select(match => match.StartsAt)
            .Concat(world.CupRounds.MatchTimesOf(club))
            .Concat(asked);
        return league == null || isBeside
            ? planned
            : planned.Concat(
                Enumerable.Range(league.RoundsPlayed, league.AllRounds - league.RoundsPlayed).Select(league.StartOf)
            );
    }
}

sealed partial class World
{
    public FreeTimeSlots FreeTimeSlots => field ??= Component<FreeTimeSlots>();
}
