namespace Vantrel.Server;

/// <summary>
/// Deletes what is too old to keep, seconds after a season has begun. Together with the change of divisions, this would
/// keep the managers on a large server waiting.
/// </summary>
sealed class OldSeasons(World world) : IScheduled
{
    /// <summary>The time since the season's start, in seconds on the world's clock.</summary>
    const int Delay = 5 * WorldClock.Hour / 60;

    readonly Action[] steps =
    [
        () => world.ClubMatches.RemoveBefore(world.Seasons.FirstKept),
        () => world.LeagueRounds.RemoveBefore(world.Seasons.FirstKept),
        () => world.CupRounds.RemoveBefore(world.Seasons.FirstKept),
        () => world.Statistics.MergeBefore(world.Calendar.Season - Statistics.SeasonsListed),
        () => world.MatchPerformances.RemoveBefore(world.Calendar.Season - Statistics.SeasonsListed),
    ];

    /// <summary>
    /// The latest season at whose start old data was deleted. It isn't stored: what remains because of a restart is
    /// deleted a season later.
    /// </summary>
    int lastSeason = world.Calendar.Season;

    public long Due => lastSeason == world.Calendar.Season ? long.MaxValue : world.Calendar.SeasonStart + Delay;

    public void Run()
    {
        world.Steps.RunAll(steps);
        lastSeason = world.Calendar.Season;
    }
}
