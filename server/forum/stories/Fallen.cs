namespace Vantrel.Server;

/// <summary>Stories about clubs that finished first in one season and near the bottom in the next.</summary>
sealed class Fallen(World world) : StoryFinder(world)
{
    const int Deep = 8;

    public override int Topic => ForumTopics.Leagues;

    public override Remarks OwnRemarks { get; } =
        new(
            ["We've had our moment in the sun.", "What goes down comes back up. So will we."],
            ["We've now seen the league from both ends.", "The law of averages works. Good to know."],
            ["That wasn't us. We'll be back, and we won't speak of it again.", "Even the best need a season off."],
            ["We know the way up! We'll do it again!", "Forget it! New season, new start!"]
        );

    public override IEnumerable<Story> Find(DailyEvents today) =>
        !today.IsFirstOfSeason
            ? []
            : from one in today.SeasonResults
            where
                one.Last.Place >= Deep
                && one.All.Count > 1
                && one.All[^2] is { Place: 1 } before
                && before.Division == one.Last.Division
            select new Story(
                $"{one.Club.Id} {today.Season}",
                74 - 5 * one.Last.Division,
                one.Club,
                $"From first to {Ordinal.Of(one.Last.Place)}",
                $"{one.Club.Name} were first in Division {Format.Roman(one.Last.Division)} the season before. "
                    + $"This time they managed {Quantity.Of(one.Last.HomeWon + one.Last.AwayWon, "win")}."
            );
}
