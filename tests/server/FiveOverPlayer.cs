/*
 * Takes a five-over match from the ladder to the report through a GameClient. Start yields a match
 * ID, Play runs that match locally to its end, and Report sends the result under the same ID. Play
 * changes the Match of the page it fetched and returns it, so Report needs that very object. Win
 * repeats the three calls until a match is won.
 */
namespace Vantrel.Server.Tests;

/// <summary>Goes the way of five-over matches as the game does, from the ladder to the report.</summary>
sealed class FiveOverPlayer(GameClient game)
{
    public static readonly ApiHelper.Encryption Cipher = new(ApiHelper.Encryption.DefaultKey, ApiHelper.Encryption.DefaultIV);

    /// <summary>
    /// Raised before each match, so the first gets 1, the second 2, and matches don't repeat the
    /// same dice.
    /// </summary>
    ulong seed;

    /// <summary>
    /// Only exactly three IDs are passed on; with none, or for example two, the request carries -1
    /// three times.
    /// </summary>
    public F5LadderPageData Ladder(params int[] offered) => offered is [var first, var second, var third]
        ? game.Ask<F5LadderPageData>(ApiHelper.getF5LadderOpponentTeams(first, second, third))
        : game.Ask<F5LadderPageData>(ApiHelper.getF5LadderOpponentTeams(-1, -1, -1));

    /// <summary>Makes a match against the first of the offered teams.</summary>
    public int Start() => game.Ask<ChallengeRequestData>(ApiHelper.createF5LadderMatch(Ladder().opponent_teams_data[0].id)).match_id;

    /// <summary>Plays a match, with every decision left to its default, and a wheel that is stopped anywhere.</summary>
    public Match Play(int id, bool roulette = false)
    {
        var dice = new Dice(++seed);
        var wheel = roulette ? new RouletteWheel(dice) : null;
        var page = game.Ask<MatchViewPage>(ApiHelper.getF5CaptainModeSimulationData(id));
        Assert.Equal("SUCCESS", page.status);
        var server = LocalCaptModeServer.setup(page.match, page.count_of_completed_f5_pool_matches, new() { Dice = dice, Clock = TimeProvider.System }, wheel);
        // Each step is answered with its own ID and a null input, which leaves the decision to its
        // default, until no event is left.
        while (server.TakeEvent() is { } step)
        {
            if (step.runs == BallOutcome.Roulette)
            {
                // The angle must be set before StopRot; a wheel exists only if roulette is true.
                wheel!.pointer_angle = dice.Between(0, 360);
                server.StopRot(step);
            }
            if (step.IsBall()) server.Enter(step);
            server.addInput(new(step.id, null));
            server.processInputs();
        }
        Assert.True(server.HasEnded);
        return page.match;
    }

    public MatchSummeryData Report(int id, Match match, Action<CaptainModeResult>? forge = null)
    {
        var report = new MatchReport(match);
        var result = report.Result();
        // Runs before the result is enciphered, so a test can send altered values; without it, the
        // result goes out as played.
        forge?.Invoke(result);
        return game.Ask<MatchSummeryData>(ApiHelper.endCaptainModeF5PoolMatch(id, result.Encipher(Cipher)),
            ("encrypted_batting_positions", report.EncryptedBattingPositions(Cipher)),
            ("encrypted_bowling_positions", report.EncryptedBowlingPositions(Cipher)));
    }

    /// <summary>Plays matches until one is won.</summary>
    public MatchSummeryData Win()
    {
        for (int i = 0; i < 30; i++)
        {
            int id = Start();
            var summary = Report(id, Play(id));
            Assert.True(summary.status == "SUCCESS", summary.message);
            if (summary.is_match_winner) return summary;
        }
        throw new InvalidOperationException("Thirty matches, and none won");
    }
}
