namespace Vantrel.Server;

/// <summary>When two clubs have time for a match.</summary>
sealed class FreeMoments(World world)
{
    /// <summary>The next moments at which two clubs can meet: when the leagues leave both the time for a whole match.</summary>
    /// <param name="besideQualifiers">The qualifiers leave no time between their matches: this one may go on beside them.</param>
    public List<long> Of(Club one, Club other, int count, bool besideQualifiers = false)
    {
        const int Length = ClubLeague.MatchLength;
        long start = world.Calendar.SeasonStart, first = (world.Now + Challenges.Preparation - start) / Length + 1;
        long unknown = Math.Min(NextLeagueOf(one), NextLeagueOf(other));
        var taken = MatchesAhead(one, besideQualifiers).Concat(MatchesAhead(other, besideQualifiers)).ToHashSet();
        return
        [
            .. Enumerable.Range(0, int.MaxValue).Select(i => start + (first + i) * Length)
                // nobody knows the matches of the next league yet, but they begin with the days
                .Where(moment => (moment < unknown || (moment - start) % WorldClock.Day != 0)
                    && !taken.Any(match => Math.Abs(match - moment) < Length)).Take(count),
        ];
    }

    /// <summary>Until the first of some moments is too near to get ready for it.</summary>
    public int SecondsToChoose(List<long> moments) => world.Clock.SecondsTo(moments[0] - Challenges.Preparation);

    long NextLeagueOf(Club club) => world.Leagues.Find(club.LeagueId) is { } league ? world.Seasons.NextOf(league) : world.Seasons.End;

    /// <summary>When a club plays, also in playoffs and rounds of cups that it may reach, and in matches for which somebody may still say yes.</summary>
    IEnumerable<long> MatchesAhead(Club club, bool besideQualifiers)
    {
        var asked = world.AskedBy(club.Id).Concat(world.AskedOf(club.Id)).SelectMany(challenge => challenge.Matches).Select(match => match.StartsAt);
        var league = world.Leagues.Find(club.LeagueId);
        bool isBeside = besideQualifiers && league?.Level == 1;
        var planned = world.MatchesOf(club.Id).Where(match => match.Status != MatchStatus.Ended && !(isBeside && match.LeagueId == club.LeagueId))
            .Select(match => match.StartsAt).Concat(world.CupRounds.MomentsOf(club)).Concat(asked);
        return league == null || isBeside ? planned
            : planned.Concat(Enumerable.Range(league.RoundsPlayed, league.AllRounds - league.RoundsPlayed).Select(league.StartOf));
    }
}

sealed partial class World
{
    public FreeMoments FreeMoments => field ??= Part<FreeMoments>();
}
