namespace Vantrel.Server;

/// <summary>Stories about clubs that were first in their league directly after promotion.</summary>
sealed class Risers(World world) : StoryFinder(world)
{
    public override int Topic => ForumTopics.Leagues;

    public override Remarks OwnRemarks { get; } = new(
        ["Just staying up would've been fine.", "Thank you for the welcome!"],
        ["You should start at the bottom. We forgot.", "Next season they'll know us. Pity."],
        ["We don't stay where we don't belong. We belong higher.", "One season was enough."],
        ["Up, up, up!", "Is there anything above that?!"]);

    public override IEnumerable<Story> Find(DailyEvents today) => !today.IsFirstOfSeason ? [] :
        from one in today.SeasonResults
        where one.Last.Place == 1 && one.All.Count > 1 && one.All[^2].Division == one.Last.Division + 1
        let division = Format.Roman(one.Last.Division)
        select new Story(
            $"{one.Club.Id} {today.Season}", 72 - 5 * one.Last.Division, one.Club, "Up, and already first",
            $"{one.Club.Name} were {Ordinal.Of(one.All[^2].Place)} a division lower. "
            + $"A season later they are first in Division {division}, with {one.Last.HomeWon + one.Last.AwayWon} wins.");
}
