/*
 * Looks back, on the first day of a season, at clubs that won their division right after coming up
 * from the one below. Find takes the season results from DailyEvents, compares each club's last
 * two entries, and asks the base class for the number of wins to put in the text.
 */
namespace Vantrel.Server;

/// <summary>Stories about clubs that finished first in the season after their promotion.</summary>
sealed class Risers(World world) : StoryFinder(world)
{
    /// <summary>
    /// Division 1 is the lowest number, so the worth is at most 72 - 5 = 67; Division 3 gives 72 -
    /// 15 = 57.
    /// </summary>
    const int BaseWorth = 72;

    /// <summary>A story is worth this much less for each division further down.</summary>
    const int LossPerDivision = 5;

    public override int Topic => ForumTopics.Leagues;

    public override Remarks OwnRemarks { get; } =
        new(
            ["We'd have been happy just to stay up.", "Thank you for the warm welcome!"],
            ["You're meant to settle in first. Nobody told us.", "Next season they'll see us coming. Pity."],
            ["We belong higher up. It was only a matter of time.", "One season was enough."],
            ["Up, up, up!", "Is there anything above that?!"]
        );

    public override IEnumerable<Story> Find(DailyEvents today)
    {
        if (!today.IsFirstOfSeason)
            yield break;
        foreach (var (club, lastSeason, allSeasons) in today.SeasonResults)
        {
            // The last season is itself the final entry of the list, so two entries are needed
            // before the one ahead of it can be read.
            if (lastSeason.Place != 1 || allSeasons.Count < 2)
                continue;
            var seasonBefore = allSeasons[^2];
            // Divisions are numbered from the top down: going from 3 to 2 is a promotion, as 3 ==
            // 2 + 1.
            bool wasPromoted = seasonBefore.Division == lastSeason.Division + 1;
            if (!wasPromoted)
                continue;
            int wins = CountWinsForTable(club, lastSeason.Season);
            yield return new()
            {
                Key = $"{club.Id} {today.Season}",
                Worth = BaseWorth - LossPerDivision * lastSeason.Division,
                Title = "Promoted, and already first",
                Text =
                    $"{club.Name} were {Ordinal.Of(seasonBefore.Place)} in the division below. "
                    + $"A season later, they've finished first in Division {Format.Roman(lastSeason.Division)}, with {wins} wins.",
                MainClub = club,
            };
        }
    }
}
