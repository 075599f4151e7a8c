namespace Vantrel.Server.Tests;

/// <summary>
/// Plays five-over matches on a server as the game does: picks an opponent on the ladder, plays, and reports the
/// result.
/// </summary>
sealed class FiveOverMatchClient(GameClient game, ManualClock clock)
{
    /// <summary>The time that each match takes. The server rejects results that arrive much faster.</summary>
    static readonly TimeSpan matchDuration = TimeSpan.FromMinutes(1);

    public static readonly ApiHelper.Encryption Cipher = new(
        ApiHelper.Encryption.DefaultKey,
        ApiHelper.Encryption.DefaultIV
    );

    public LadderPage GetLadder(params int[] offered) =>
        offered is [var first, var second, var third]
            ? game.Send(ApiHelper.GetLadderPage(first, second, third))
            : game.Send(ApiHelper.GetLadderPage(-1, -1, -1));

    /// <summary>Creates a match against the first of the offered teams, and returns its ID.</summary>
    public int StartMatch() => game.Send(ApiHelper.CreateLadderMatch(GetLadder().Opponents[0].Id)).MatchId;

    /// <summary>Plays a match with the default for every decision, and stops the wheel at random.</summary>
    public SimulatedMatch PlayMatch(int id, bool isAimed = false) =>
        PlayMatch(game.Send(ApiHelper.GetFiveOverMatch(id, isAimed)));

    public SimulatedMatch PlayMatch(MatchViewPage page)
    {
        Assert.Equal("SUCCESS", page.Status);
        clock.Advance(matchDuration);
        return SimulatedMatch.Of(page);
    }

    public MatchSummaryData ReportResult(int id, SimulatedMatch played) =>
        ReportResult(id, played.Match, played.Answers.EncodeToJson(brief: true));

    public MatchSummaryData ReportResult(int id, Match match, string answers)
    {
        var report = new MatchReport(match);
        return game.Send(
            ApiHelper.EndFiveOverMatch(
                id,
                report.CreateResult().Encrypt(Cipher),
                report.EncryptBattingPositions(Cipher),
                report.EncryptBowlingPositions(Cipher),
                answers
            )
        );
    }

    /// <summary>Plays matches until one is won.</summary>
    public MatchSummaryData PlayUntilWon()
    {
        for (int i = 0; i < 30; i++)
        {
            int id = StartMatch();
            var summary = ReportResult(id, PlayMatch(id));
            Assert.True(summary.Status == "SUCCESS", summary.Message);
            if (summary.IsMatchWinner)
                return summary;
        }
        throw new InvalidOperationException("Thirty matches, and none won");
    }
}
