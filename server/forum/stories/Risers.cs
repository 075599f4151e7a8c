namespace Vantrel.Server;

/// <summary>Stories about clubs that finished first in the season after their promotion.</summary>
sealed class Risers(World world) : StoryFinder(world)
{
    public override int Topic => ForumTopics.Leagues;

    public override Remarks OwnRemarks { get; } =
        new(
            ["We'd have been happy just to stay up.", "Thank you for the warm welcome!"],
            ["You're meant to settle in first. Nobody told us.", "Next season they'll see us coming. Pity."],
            ["We belong higher up. It was only a matter of time.", "One season was enough."],
            ["Up, up, up!", "Is there anything above that?!"]
        );

    public override IEnumerable<Story> Find(DailyEvents today) =>
        !today.IsFirstOfSeason
            ? []
            : from one in today.SeasonResults
            where one.Last.Place == 1 && one.All.Count > 1 && one.All[^2].Division == one.Last.Division + 1
            let division = Format.Roman(one.Last.Division)
            select new Story(
                $"{one.Club.Id} {today.Season}",
                72 - 5 * one.Last.Division,
                one.Club,
                "Promoted, and already first",
                $"{one.Club.Name} were {Ordinal.Of(one.All[^2].Place)} in the division below. "
                    + $"A season later, they've finished first in Division {division}, with {one.Last.HomeWon + one.Last.AwayWon} wins."
            );
}
