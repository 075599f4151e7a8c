/*
 * Picks out the narrowest of the day's wins. Find first works out from the wording of the result
 * whether the winner batted first or chased, and then applies the one test that fits: a margin of
 * one run, or a chase that used up every ball. The two cases exclude each other, so a match gives
 * at most one story and its id is enough as a key.
 */
namespace Vantrel.Server;

/// <summary>Stories about matches that were won by one run or off the last ball.</summary>
sealed class CloseMatches(World world) : StoryFinder(world)
{
    public override int Topic => ForumTopics.Leagues;

    public override Remarks OwnRemarks { get; } =
        new(
            ["Both sides deserved it, but we were a little luckier.", "What a match from both sides!"],
            ["Closer than I like. It counts all the same.", "We could have skipped straight to the last over."],
            ["It was enough.", "A win's a win. Big ones are for people who need reassurance."],
            ["What a match! Play it again!", "I could read that scorecard all day!"]
        );

    public override Remarks OtherRemarks { get; } =
        new(
            ["What a match! I didn't want it to end.", "So close. Congratulations!"],
            [
                "It took one ball. We had plenty of others to choose from.",
                "You can't lose by much less. We're improving.",
            ],
            ["On another day we win that. On most days, in fact.", "Luck, mostly."],
            ["So close! Next time it's us!", "Give me that last over again!"]
        );

    public override IEnumerable<Story> Find(DailyEvents today)
    {
        foreach (var (match, winner, loser) in today.Wins)
        {
            Score winnersScore = match.ScoreOf(winner.Id);
            Score losersScore = match.ScoreOf(loser.Id);
            // the result is given in runs if the winner batted first, and in wickets if the winner chased
            bool hasChased = !match.Result.EndsWith("run") && !match.Result.EndsWith("runs");
            // The margin alone wouldn't do, because a chasing side can also finish one run ahead:
            // 143 against 142 is a win by wickets if the 143 came second. Only the side that
            // batted first wins by one run in the sense meant here.
            bool isWonByOneRun = !hasChased && winnersScore.Runs - losersScore.Runs == 1;
            // A chase ends as soon as the target is passed, so a winner who has faced the full
            // number of balls got there with the last one.
            bool isWonOffLastBall = hasChased && winnersScore.Balls == LineupRules.Balls;
            if (!isWonByOneRun && !isWonOffLastBall)
                continue;
            string league = LeagueNameOf(match);
            // The flag for one run decides both worth and title. When it's false, the check above
            // guarantees that the match was won off the last ball.
            yield return new()
            {
                Key = $"{match.Id}",
                Worth = isWonByOneRun ? 40 : 38,
                Title = isWonByOneRun ? $"Won by one run in {league}" : $"{winner.Name} win off the last ball",
                Text =
                    $"{winner.Name} made {winnersScore.Runs} and {loser.Name} {losersScore.Runs} in {league}. {FormatResult(match)}",
                MainClub = winner,
                OtherClubs = [loser],
            };
        }
    }
}
