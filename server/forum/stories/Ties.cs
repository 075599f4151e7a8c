/*
 * Turns each of the day's league matches without a winner into a story, leaving out the playoffs.
 * Find is a lazy query over the matches that DailyEvents has already limited to the last day, so
 * it needs no date check of its own. The home club is made the main one and the away club the
 * other, which decides who draws on which set of remarks.
 */
namespace Vantrel.Server;

/// <summary>Stories about matches that ended in a tie. In the playoffs, a tie has a winner.</summary>
sealed class Ties(World world) : StoryFinder(world)
{
    public override int Topic => ForumTopics.Leagues;

    public override Remarks OwnRemarks { get; } =
        new(
            ["Nobody goes home sad. I like that.", "A point each: fair enough."],
            ["We weren't good enough to win, or bad enough to lose.", "Forty overs, and nothing settled."],
            ["They were lucky.", "We had one more run in us."],
            ["Play it again! Right now!", "One run! One!"]
        );

    public override Remarks OtherRemarks { get; } =
        new(
            ["Nobody wanted to lose, and nobody did.", "I couldn't say who was better either."],
            ["It took both of us to mess that up.", "We agree on something, for once."],
            ["We'd have won the next over.", "One point is one too few."],
            ["Next time somebody's going to win! Us!", "So close, both of us!"]
        );

    public override IEnumerable<Story> Find(DailyEvents today) =>
        from match in today.Matches
        where match.WinnerId == Match.NoTeam && !IsInPlayoffs(match)
        let home = ClubOf(match.HomeId)
        let away = ClubOf(match.AwayId)
        select new Story
        {
            // The match alone identifies the story, so it needs no season. The home side's runs
            // are enough for the title, since both totals are equal in a tie.
            Key = $"{match.Id}",
            Worth = 42,
            Title = $"{match.Home.Runs} each",
            Text = $"{home.Name} and {away.Name} tied in {LeagueNameOf(match)}. One more run would have settled it.",
            MainClub = home,
            OtherClubs = [away],
        };
}
