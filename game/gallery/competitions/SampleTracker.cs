/*
 * Plays a small set of cricket matches forward, one step per request. Response hands out an answer
 * whose callback runs CreatePage, which passes each match and the next outcome to AddBall and
 * returns the updated matches. The matches and ballCount live in the instance, so each Response
 * read from one tracker continues the same play, and a new tracker starts over.
 */
namespace Vantrel.Game;

/// <summary>
/// Sample matches for the match tracker. Each request adds one ball to every match that is still in progress.
/// </summary>
sealed class SampleTracker
{
    static readonly string[] outcomes = ["0", "1", "1", "0", "4", "2", "W", "1", "6", "wd", "1", "0"];

    readonly Match[] matches =
    [
        CreateMatch(5, 4, "159/7", "189/5", "16.2", "20.0", 0),
        CreateMatch(1, 10, "164/4", "", "17.5", "", 2),
        CreateMatch(2, 9, "98/10", "41/1", "15.3", "5.2", 5),
        CreateMatch(3, 8, "71/2", "", "9.0", "", 7),
        CreateMatch(
            6,
            7,
            "142/6",
            "139/8",
            "20.0",
            "20.0",
            0,
            result: "Northern Territory Saltwater Crocodiles won by 3 runs"
        ),
        CreateMatch(1, 3, "201/3", "188/9", "20.0", "19.4", 3),
        CreateMatch(2, 5, "12/0", "", "1.1", "", 1),
        CreateMatch(8, 9, "133/9", "134/4", "20.0", "18.1", 0, result: "Lakeside Lanterns won by 6 wickets"),
    ];
    int ballCount;

    public SampleTracker()
    {
        matches[0].Type = "FRIENDLY";
        matches[3].Type = "INDEPENDENCE_CUP";
        matches[3].Occasion = "Independence Cup III, quarter-final";
    }

    public CannedAnswer Response => new(ApiHelper.GetMatchTracker().Path, _ => CreatePage());

    MatchTrackerPage CreatePage()
    {
        // The count advances for ended matches too, so a request moves it on by eight. With twelve
        // outcomes, a match repeats its own after three requests: the first match gets 0, 6, 4 and
        // then 0 again.
        foreach (var match in matches)
        {
            AddBall(match, outcomes[ballCount % outcomes.Length]);
            ballCount++;
        }
        return new() { Matches = [.. matches] };
    }

    /// <summary>Adds one ball to the home team's innings, unless the match has ended.</summary>
    static void AddBall(Match match, string outcome)
    {
        if (match.IsMatchEnded())
            return;
        match.RecentEvents.Add(outcome);
        // The score must read runs/wickets, or parsing throws. From 159/7, a 6 gives 165/7, a wd
        // gives 160/7 and a W gives 159/8.
        string[] score = match.HomeTeamScore.Split('/');
        int runs = int.Parse(score[0]);
        int wickets = int.Parse(score[1]);
        if (outcome == "W")
            wickets++;
        else if (outcome == "wd")
            runs++;
        else
            runs += int.Parse(outcome);
        match.HomeTeamScore = $"{runs}/{wickets}";
    }

    /// <param name="shift">The number of recent balls by which the match differs from the others.</param>
    static Match CreateMatch(
        int home,
        int away,
        string homeScore,
        string awayScore,
        string homeOvers,
        string awayOvers,
        int shift,
        string result = ""
    )
    {
        var match = SampleLeague.CreateMatch(home, away, homeScore, awayScore);
        match.HomeTeamOvers = homeOvers;
        match.AwayTeamOvers = awayOvers;
        // Rotates the outcomes by shift, which must lie between 0 and 12, and puts # at the seam:
        // a shift of 2 starts with the third outcome and ends with #, 0, 1.
        match.RecentEvents = [.. outcomes[shift..], "#", .. outcomes[..shift]];
        if (result != "")
        {
            match.Status = MatchStatus.Ended;
            match.ResultMessage = result;
            // The text decides the winner: unless it begins with the home team's exact name, the
            // away team wins.
            match.WinnerTeamId = result.StartsWith(match.HomeTeamName) ? home : away;
        }
        return match;
    }
}
