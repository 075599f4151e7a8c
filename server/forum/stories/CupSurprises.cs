namespace Vantrel.Server;

/// <summary>Stories about clubs that came fourth in their league and then won its cup.</summary>
sealed class CupSurprises(World world) : StoryFinder(world)
{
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

    public override IEnumerable<Story> Find(DailyEvents today) =>
        !today.IsFirstOfSeason
            ? []
            : from one in today.SeasonResults
            where one.Last is { Place: Playoffs.ClubCount, CupPlace: 1 }
            let division = Format.Roman(one.Last.Division)
            select new Story(
                $"{one.Club.Id} {today.Season}",
                62 - 4 * one.Last.Division,
                one.Club,
                "Fourth, and cup winners",
                $"{one.Club.Name} scraped into the Division {division} playoffs, and won them.{(one.Last.Division > 1 ? " They're going up." : "")}"
            );
}
