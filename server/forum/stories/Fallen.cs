/*
 * Compares each club's last two season records on the first day of a new season, and yields a
 * story where a first place was followed by a low one in the same division. The records are read
 * from the end, so they have to be in order of time, with last season's as the final one.
 */
namespace Vantrel.Server;

/// <summary>Stories about clubs that finished first in one season and near the bottom in the next.</summary>
sealed class Fallen(World world) : StoryFinder(world)
{
    const int FirstLowPlace = 8;

    /// <summary>
    /// Division 1 gives 74 - 5 = 69, and Division 3 gives 74 - 15 = 59.
    /// </summary>
    const int BaseWorth = 74;

    /// <summary>A story is worth this much less for each division further down.</summary>
    const int LossPerDivision = 5;

    public override int Topic => ForumTopics.Leagues;

    public override Remarks OwnRemarks { get; } =
        new(
            ["We've had our moment in the sun.", "What goes down comes back up. So will we."],
            ["We've now seen the league from both ends.", "The law of averages works. Good to know."],
            ["That wasn't us. We'll be back, and we won't speak of it again.", "Even the best need a season off."],
            ["We know the way up! We'll do it again!", "Forget it! New season, new start!"]
        );

    public override IEnumerable<Story> Find(DailyEvents today)
    {
        if (!today.IsFirstOfSeason)
            yield break;
        foreach (var (club, lastSeason, allSeasons) in today.SeasonResults)
        {
            // Besides skipping new clubs, the count protects the index below, which would throw
            // with fewer than two records.
            if (lastSeason.Place < FirstLowPlace || allSeasons.Count < 2)
                continue;
            var seasonBefore = allSeasons[^2];
            // The division has to be the same, because a club that won Division 3 and then came
            // ninth in Division 2 has moved up and not fallen.
            if (seasonBefore.Place != 1 || seasonBefore.Division != lastSeason.Division)
                continue;
            int wins = lastSeason.HomeWon + lastSeason.AwayWon;
            yield return new()
            {
                Key = $"{club.Id} {today.Season}",
                Worth = BaseWorth - LossPerDivision * lastSeason.Division,
                Title = $"From first to {Ordinal.Of(lastSeason.Place)}",
                Text =
                    $"{club.Name} were first in Division {Format.Roman(lastSeason.Division)} the season before. "
                    + $"This time they managed {Quantity.Of(wins, "win")}.",
                MainClub = club,
            };
        }
    }
}
