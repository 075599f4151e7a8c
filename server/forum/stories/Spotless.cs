namespace Vantrel.Server;

/// <summary>Stories about clubs that have won or lost every match of a season.</summary>
sealed class Spotless(World world) : StoryFinder(world)
{
    public override int Topic => ForumTopics.Records;

    public override Remarks OwnRemarks { get; } =
        new(
            ["We enjoyed every match, whatever the table says.", "We'll be telling our grandchildren about this one."],
            ["Nobody can call us inconsistent.", "It's restful to know every result in advance."],
            ["They'll be talking about us for years.", "We do nothing by halves."],
            ["What a season! What will the next one bring?!", "Nobody can say we're boring!"]
        );

    public override IEnumerable<Story> Find(DailyEvents today) =>
        !today.IsFirstOfSeason
            ? []
            : from one in today.SeasonResults
            let last = one.Last
            let won = last.HomeWon + last.AwayWon
            let lost = last.HomeLost + last.AwayLost
            let rounds = 2 * (Pyramid.ClubsPerLeague - 1)
            where won + lost >= rounds && last.HomeTied + last.AwayTied == 0 && (lost == 0 || won == 0)
            let division = Format.Roman(last.Division)
            select new Story(
                $"{one.Club.Id} {today.Season}",
                85,
                one.Club,
                lost == 0 ? "A season without a defeat" : "A season without a win",
                $"{one.Club.Name} played {won + lost} matches in Division {division} and {(lost == 0 ? "won" : "lost")} them all."
            );
}
