namespace Vantrel.Server;

/// <summary>Stories about borrowed players who were the best of a match.</summary>
sealed class LentHeroes(World world) : StoryFinder(world)
{
    public override int Topic => ForumTopics.Alliances;

    public override Remarks OwnRemarks { get; } = new(
        ["Thank you, {other}!", "That's what an alliance is for."],
        ["We'd like to keep him. They've noticed.", "A pity loans end."],
        ["He soon learnt how we play.", "Everybody gets better in good company."],
        ["Can he stay?! Please!", "Lend us another one!"]);

    public override Remarks OtherRemarks { get; } = new(
        ["We're glad he could help.", "He's in good hands."],
        ["I'd like him back in one piece.", "We could have used that, too."],
        ["He's ours. It shows.", "And he isn't the only one we have."],
        ["And next week he'll do it for us!", "We have more like him! A few!"]);

    public override IEnumerable<Story> Find(DailyEvents today) =>
        from match in today.Matches
        let player = World.Cricketers.Find(match.PlayerOfTheMatchId)
        where player is { Loan: not null } && player.ClubId == match.WinnerId
        let owner = ClubOf(player.Loan!.ClubId)
        let club = ClubOf(player.ClubId)
        select new Story(
            $"{player.Id} {today.Season}", 54, club, $"{player.Name}: on loan, and player of the match",
            $"{player.Name} belongs to {owner.Name}, and has just won a match for {club.Name}. {Result(match)}", owner);
}
