/*
 * Finds, on the first day of a season, the clubs whose last season in the pyramid was all wins or
 * all defeats. Find adds up the home and away results in each club's season record and yields one
 * story for a full, unbroken run. Both cases share a worth and differ only in the wording.
 */
namespace Vantrel.Server;

/// <summary>Stories about clubs that have won or lost every match of a season.</summary>
sealed class Spotless(World world) : StoryFinder(world)
{
    /// <summary>
    /// Each club meets every other one twice, at home and away: a league of 8 would have 2 * 7 = 14
    /// rounds.
    /// </summary>
    const int Rounds = 2 * (Pyramid.ClubsPerLeague - 1);

    public override int Topic => ForumTopics.Records;

    public override Remarks OwnRemarks { get; } =
        new(
            ["We enjoyed every match, whatever the table says.", "We'll be telling our grandchildren about this one."],
            ["Nobody can call us inconsistent.", "It's restful to know every result in advance."],
            ["They'll be talking about us for years.", "We do nothing by halves."],
            ["What a season! What will the next one bring?!", "Nobody can say we're boring!"]
        );

    public override IEnumerable<Story> Find(DailyEvents today)
    {
        if (!today.IsFirstOfSeason)
            yield break;
        foreach (var (club, lastSeason, _) in today.SeasonResults)
        {
            int won = lastSeason.HomeWon + lastSeason.AwayWon;
            int lost = lastSeason.HomeLost + lastSeason.AwayLost;
            int tied = lastSeason.HomeTied + lastSeason.AwayTied;
            // A single tie rules out both this and the opposite case.
            bool hasWonAll = lost == 0 && tied == 0;
            bool hasLostAll = won == 0 && tied == 0;
            // Ties can be left out of the sum because a season with any is rejected anyway. The
            // check also keeps out a club without results, for which both flags above would be
            // true.
            bool hasPlayedAll = won + lost >= Rounds;
            if (!hasPlayedAll || !(hasWonAll || hasLostAll))
                continue;
            string division = Format.Roman(lastSeason.Division);
            yield return new()
            {
                Key = $"{club.Id} {today.Season}",
                Worth = 85,
                Title = hasWonAll ? "A season without a defeat" : "A season without a win",
                Text =
                    $"{club.Name} played {won + lost} matches in Division {division} and {(hasWonAll ? "won" : "lost")} them all.",
                MainClub = club,
            };
        }
    }
}
