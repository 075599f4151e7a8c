/*
 * Runs through last season's results on the first day of a new season and yields a story for each
 * club that took the last playoff place and still won the cup. The club's present league is
 * compared with last season's division to see whether it has gone up.
 */
namespace Vantrel.Server;

/// <summary>Stories about clubs that came fourth in their league and then won its cup.</summary>
sealed class CupSurprises(World world) : StoryFinder(world)
{
    /// <summary>
    /// The loss is taken off for Division 1 too, so the highest worth is 62 - 4 = 58, and a club in
    /// Division 3 gets 62 - 12 = 50.
    /// </summary>
    const int BaseWorth = 62;

    /// <summary>A story is worth this much less for each division further down.</summary>
    const int LossPerDivision = 4;

    public override int Topic => ForumTopics.Leagues;

    public override Remarks OwnRemarks { get; } =
        new(
            ["We nearly missed the cup. Now we get to keep it.", "It's never over till it's over!"],
            [
                "We had our bad patch at exactly the right time.",
                "Eighteen rounds got us fourth place, three matches got us a cup. I know which I prefer.",
            ],
            ["Cups go to those who win when it counts.", "Fourth was all we needed."],
            ["We have the cup! We have the cup!", "Three matches, three wins!"]
        );

    public override IEnumerable<Story> Find(DailyEvents today)
    {
        if (!today.IsFirstOfSeason)
            yield break;
        foreach (var (club, lastSeason, _) in today.SeasonResults)
        {
            // The title and the remarks speak of fourth place in words, so they hold only while
            // Playoffs.ClubCount is 4.
            if (lastSeason is not { Place: Playoffs.ClubCount, CupPlace: 1 })
                continue;
            // Lower numbers are higher divisions. This relies on the club's LeagueId already
            // pointing to its new league. If no league is found, the comparison with null is false
            // and the promotion isn't mentioned.
            bool isPromoted = World.Leagues.Find(club.LeagueId)?.Division < lastSeason.Division;
            string promotion = isPromoted ? " They're going up." : "";
            yield return new()
            {
                Key = $"{club.Id} {today.Season}",
                Worth = BaseWorth - LossPerDivision * lastSeason.Division,
                Title = "Fourth, and cup winners",
                Text =
                    $"{club.Name} scraped into the Division {Format.Roman(lastSeason.Division)} playoffs, and won them.{promotion}",
                MainClub = club,
            };
        }
    }
}
