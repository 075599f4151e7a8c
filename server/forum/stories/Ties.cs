namespace Vantrel.Server;

/// <summary>Stories about matches that ended in a tie.</summary>
sealed class Ties(World world) : StoryFinder(world)
{
    public override int Topic => ForumTopics.Leagues;

    public override Remarks OwnRemarks { get; } = new(
        ["Nobody has to go home sad. I like that.", "One point each: well shared."],
        ["Neither good enough nor bad enough.", "All those balls, to find out nothing."],
        ["They were lucky.", "We had one run more in us."],
        ["Play it again! At once!", "One run! One!"]);

    public override Remarks OtherRemarks { get; } = new(
        ["Nobody wanted to lose it, and nobody did.", "I couldn't have said who was better either."],
        ["It took both of us to manage that.", "We agree, for once."],
        ["We'd have won the next over.", "One point is one too few."],
        ["Next time somebody wins! Us!", "So close, both of us!"]);

    public override IEnumerable<Story> Find(DailyEvents today) =>
        from match in today.Matches
        where match.WinnerId == Match.NoTeam
        let home = ClubOf(match.HomeId)
        let away = ClubOf(match.AwayId)
        select new Story(
            $"{match.Id}", 42, home, $"{match.Home.Runs} each",
            $"{home.Name} and {away.Name} have tied in {LeagueOf(home)}. One more run would have done it.", away);
}
