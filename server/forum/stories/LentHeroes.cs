/*
 * Looks at the player of the match in each of the day's matches and yields a story if he was on
 * loan and his side won. The club he plays for is the main club, and the club that lent him is the
 * other one, so each gets its own set of remarks.
 */
namespace Vantrel.Server;

/// <summary>Stories about players on loan who were named player of the match.</summary>
sealed class LentHeroes(World world) : StoryFinder(world)
{
    public override int Topic => ForumTopics.Alliances;

    /// <summary>
    /// These are plain strings and not interpolated ones, so {other} stays in the text as a
    /// placeholder.
    /// </summary>
    public override Remarks OwnRemarks { get; } =
        new(
            ["Thank you, {other}!", "That's what an alliance is for."],
            ["We'd like to keep him. They've noticed.", "It's a pity that loans end."],
            ["He soon picked up how we do things here.", "Everybody gets better in good company."],
            ["Can he stay?! Please!", "Lend us another one!"]
        );

    public override Remarks OtherRemarks { get; } =
        new(
            ["We're glad he could help.", "He's in good hands there."],
            ["I'd like him back in one piece.", "We could have done with that ourselves."],
            ["He's ours. It shows.", "There are plenty more where he came from."],
            ["And soon he'll do it for us!", "We've got more like him! Well, one or two!"]
        );

    public override IEnumerable<Story> Find(DailyEvents today)
    {
        foreach (var match in today.Matches)
        {
            var player = World.Cricketers.Find(match.PlayerOfTheMatchId);
            // The first test covers two cases at once: no player was found, or he isn't on loan.
            // The second drops a player who shone for a side that didn't win, as the text says
            // that he has won the match.
            if (player?.Loan == null || player.ClubId != match.WinnerId)
                continue;
            // While a player is on loan, his ClubId is the club he plays for, and Loan.ClubId is
            // his owner.
            var owner = ClubOf(player.Loan.ClubId);
            var club = ClubOf(player.ClubId);
            // The key is made of player and season, not of the match, so a second award for the
            // same player in one season produces the same key again.
            yield return new()
            {
                Key = $"{player.Id} {today.Season}",
                Worth = 54,
                Title = $"{player.Name}: borrowed, and player of the match",
                Text =
                    $"{player.Name} is on loan from {owner.Name}, and has just won a match for {club.Name}. {FormatResult(match)}",
                MainClub = club,
                OtherClubs = [owner],
            };
        }
    }
}
