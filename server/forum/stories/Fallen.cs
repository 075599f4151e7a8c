namespace Vantrel.Server;

/// <summary>Stories about clubs that were first a season ago, and are now among the last.</summary>
sealed class Fallen(World world) : StoryFinder(world)
{
    const int Deep = 8;

    public override int Topic => ForumTopics.Leagues;

    public override Remarks OwnRemarks { get; } = new(
        ["We've had our season in the sun.", "What goes down comes up again. We'll be there."],
        ["We've seen the league from all sides now.", "The law of averages works. Good to know."],
        ["This wasn't us. We'll be back, and nobody will mention it.", "Even the best need a rest."],
        ["Now we know the way! We'll go up again!", "Forget it! New season!"]);

    public override IEnumerable<Story> Find(DailyEvents today) => !today.IsFirstOfSeason ? [] :
        from one in today.SeasonResults
        where one.Last.Place >= Deep && one.All.Count > 1 && one.All[^2] is { Place: 1 } before && before.Division == one.Last.Division
        select new Story(
            $"{one.Club.Id} {today.Season}", 74 - 5 * one.Last.Division, one.Club, $"From first to {Ordinal.Of(one.Last.Place)}",
            $"{one.Club.Name} were first in Division {Format.Roman(one.Last.Division)} a season ago. "
            + $"This time: {Quantity.Of(one.Last.HomeWon + one.Last.AwayWon, "win")}.");
}
