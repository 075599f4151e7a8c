/*
 * Finds the ended matches of the clubs a player has been with, replays them from the latest back,
 * and reads his batting and bowling from the resulting score cards. Matches that can't be replayed
 * or in which he isn't on a batting card are skipped.
 */
namespace Vantrel.Server;

/// <summary>What a player has done in his latest matches. They are played once more for it, which takes a moment.</summary>
sealed class MatchBook(World world)
{
    /// <summary>When no season is asked for.</summary>
    const int Told = 10;

    /// <summary>The latest first.</summary>
    /// <param name="season">0: any.</param>
    public List<MatchPerformance> Of(Cricketer player, bool inLeagues, int season = 0)
    {
        var clubs = (world.PlayerBooks.Find(player.Id)?.Seasons ?? []).Where(kept => kept.Season > 0 && (season == 0 || kept.Season == season)).Select(kept => kept.ClubId)
            .Append(player.ClubId).Distinct();
        // A match between two of his clubs turns up under both, hence DistinctBy.
        var matches = clubs.SelectMany(world.MatchesOf).DistinctBy(match => match.Id)
            .Where(match => match.Status == MatchStatus.Ended && (match.LeagueId != 0) == inLeagues && (season == 0 || match.Season == season))
            .OrderByDescending(match => match.StartsAt);
        // The matches are read lazily, so without a season the replays stop once ten performances
        // are found. For a given season, every match is replayed.
        return [.. matches.Select(fixture => Read(fixture, player)).OfType<MatchPerformance>().Take(season == 0 ? Told : int.MaxValue)];
    }

    MatchPerformance? Read(LeagueMatch fixture, Cricketer player)
    {
        if (world.PlayedMatches.Find(fixture.Id) is not { IsOutdated: false } played) return null;
        // Counting runs through the balls before the score cards are read.
        int balls = played.Play(out var match, isTold: false).Count();
        var all = new[] { match.FirstInnings, match.SecondInnings };
        var batting = all.SelectMany(innings => innings.BattingScoreCard).FirstOrDefault(record => record.PlayerId == player.Id);
        // Someone who only fielded can be on this card too, so a bowler must have bowled a ball.
        var bowling = all.SelectMany(innings => innings.BowlingScoreCard).FirstOrDefault(record => record.PlayerId == player.Id && record.BallsBowled > 0);
        if (balls == 0 || batting == null) return null;
        // BatPower uses the stars in the match, but BallPower rates the player as passed in, cut
        // to a whole number.
        return new()
        {
            Match = MatchCards.Create(fixture, world),
            RunsScored = batting.RunsScored, BallsFaced = batting.BallsFaced, BatPower = batting.YetToBat ? 0 : 20 * batting.Stars,
            Wickets = bowling?.Wickets ?? 0, RunsConceded = bowling?.RunsConceded ?? 0, BallsBowled = bowling?.BallsBowled ?? 0,
            OversBowled = bowling == null ? "" : AppHelper.OversFromBalls(bowling.BallsBowled), BallPower = bowling == null ? 0 : (int)(20 * Ratings.Bowling(player)),
        };
    }
}

sealed partial class World
{
    public MatchBook MatchBook => field ??= Part<MatchBook>();
}
