namespace Vantrel.Server;

/// <summary>Stories about borrowed players who were the best of a match.</summary>
sealed class LentHeroes(World world) : StoryFinder(world)
{
    public override int Topic => ForumTopics.Alliances;

    public override Remarks OwnRemarks { get; } = new(
        ["Thank you, {other}!", "That is what an alliance is for."],
        ["We'd like to keep him. They have noticed.", "A pity that loans end."],
        ["He has learnt quickly how we play.", "In good company everybody gets better."],
        ["Can he stay?! Please!", "Lend us another one!"]);

    public override Remarks OtherRemarks { get; } = new(
        ["We are glad that he helps you.", "He is in good hands."],
        ["I'd like him back in one piece.", "We could have used that, too."],
        ["He is ours. It shows.", "And he isn't the only one whom we have."],
        ["And next week he does it for us!", "We have more like him! Some!"]);

    public override IEnumerable<Story> Find(DailyEvents today) =>
        from match in today.Matches
        let player = World.Cricketers.Find(match.ManOfTheMatchId)
        where player is { Loan: not null } && player.ClubId == match.WinnerId
        let owner = ClubOf(player.Loan!.ClubId)
        let club = ClubOf(player.ClubId)
        select new Story(
            $"{player.Id} {today.Season}", 54, club, $"{player.Name}: borrowed, and best of the match",
            $"{player.Name} belongs to {owner.Name}, and has just won a match for {club.Name}. {Result(match)}", owner);
}
