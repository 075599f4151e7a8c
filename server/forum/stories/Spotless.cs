namespace Vantrel.Server;

/// <summary>Stories about clubs that have played a season without a defeat, or without a win.</summary>
sealed class Spotless(World world) : StoryFinder(world)
{
    public override int Topic => ForumTopics.Records;

    public override Remarks OwnRemarks { get; } = new(
        ["Every match was a good one, whatever the table says.", "We'll remember it."],
        ["At least nobody can call us moody.", "It's rare to be so sure of a result."],
        ["Seasons like that are remembered. So are we.", "We do nothing by halves."],
        ["What a season! What will the next one bring?!", "Nobody can say we're boring!"]);

    public override IEnumerable<Story> Find(DailyEvents today) => !today.IsFirstOfSeason ? [] :
        from one in today.SeasonResults
        let last = one.Last
        let won = last.HomeWon + last.AwayWon
        let lost = last.HomeLost + last.AwayLost
        let rounds = 2 * (Pyramid.ClubsPerLeague - 1)
        where won + lost >= rounds && last.HomeTied + last.AwayTied == 0 && (lost == 0 || won == 0)
        let division = Format.Roman(last.Division)
        select new Story(
            $"{one.Club.Id} {today.Season}", 85, one.Club, lost == 0 ? "A season without a defeat" : "A season without a win",
            $"{one.Club.Name} played {won + lost} matches in Division {division} and {(lost == 0 ? "won" : "lost")} them all.");
}
