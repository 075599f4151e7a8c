namespace Vantrel.Game;

/// <summary>Stores match results that the server hasn't received yet, and a match that was cut off.</summary>
public sealed class KeptMatches(GameManager game)
{
    const int Tries = 3;

    /// <summary>Seconds to wait before a request is repeated, if the server couldn't be reached.</summary>
    const int Retry = 10;

    bool isOffering;

    /// <summary>Whether the manager wants to decide every ball rather than every over, in matches that offer the choice.</summary>
    public bool DecidesEveryBall
    {
        get => game.Preferences.GetInt("decides_every_ball") == 1;
        set => game.Preferences.SetInt("decides_every_ball", value ? 1 : 0);
    }

    /// <summary>Opens a match that can be played ball by ball or over by over.</summary>
    /// <param name="from">The view in which the manager asked for the match. If they have left it since, nothing happens.</param>
    public void Enter(int id, View from)
    {
        if (from.Shown) game.Go(new ToMatchScene(id, DecidesEveryBall ? ToMatchScene.ByBalls : ToMatchScene.ByOvers));
    }

    /// <summary>-1 for a manager without an account.</summary>
    int ManagerId => game.Manager.UserId;

    MatchResults MatchResults => field ??= new(game.Preferences);

    /// <summary>Sends the results that the server hasn't received yet, until it has them all.</summary>
    internal async Task SendKeptResults()
    {
        while (MatchResults.Of(ManagerId) is { Count: > 0 } results)
        {
            foreach (var result in results)
                if (await SendResult(result) is { } summary && game.Server.Process(summary)) game.Run(() => Tell(result, summary));
            await game.Screen!.Time.RealSeconds(Retry);
        }
    }

    async Task Tell(MatchResult result, MatchSummaryData summary)
    {
        if (await game.Dialogs.Confirms("Match result", $"The result against {result.Opponent} is in: {summary.Match.ResultMessage}", "Summary", "Close"))
            game.Go(new ToMatchSummary(result.MatchId, Data: summary));
    }

    /// <summary>Returns the stored match if this one has been stored since it began. Otherwise, it is stored from now on.</summary>
    internal KeptMatch Keep(ToMatchScene arguments, MatchViewPage matchData)
    {
        if (FindKept() is { } kept && kept.Arguments.Id == arguments.Id) return kept;
        if (matchData.Seed == 0) Prepare(matchData);
        return KeptMatch.Begin(game.Preferences, ManagerId, arguments, matchData);
    }

    /// <summary>Sets the random seed and the manager's level, for a match that doesn't get its seed from a server.</summary>
    void Prepare(MatchViewPage matchData)
    {
        (matchData.Seed, matchData.EngineVersion) = (game.Dice.Between(1, int.MaxValue), MatchCourse.Version);
        (matchData.ManagerLevel, matchData.HasCompletedTutorial) = (game.Manager.ManagerLevel, game.Manager.HasCompletedTutorial);
    }

    internal KeptMatch? FindKept() => KeptMatch.Find(game.Preferences, ManagerId);

    /// <summary>Stores the result of a finished match until the server has received it.</summary>
    internal MatchResult KeepResult(MatchViewPage page, IReadOnlyList<MatchAnswer> answers)
    {
        var result = MatchResult.Of(page, answers, ManagerId, game.Device.ResultCipher);
        MatchResults.Add(result);
        return result;
    }

    /// <summary>Returns the server's answer, which may be a refusal. Null if there was none: the result is then sent again another time.</summary>
    internal async Task<MatchSummaryData?> SendResult(MatchResult result)
    {
        for (int left = Tries; left > 0; left--)
        {
            var answer = await game.Screen!.Result(game.Server.Send(result.Address));
            if (!answer.Ok) continue;
            if (Json.TryFromJson<MatchSummaryData>(answer.Text) is not { Status: var status } summary || !IsAnswered(status)) break;
            MatchResults.Remove(result);
            return summary;
        }
        return null;
    }

    /// <summary>
    /// Whether the server has accepted or refused a result. Some statuses mean that it was accepted, but something else is to be shown first.
    /// </summary>
    static bool IsAnswered(string? status) => status is AnswerStatus.Success or AnswerStatus.Error
        or AnswerStatus.LevelReached or AnswerStatus.LeagueAwaits or AnswerStatus.SummaryAwaits or AnswerStatus.HasLostLeague;

    /// <summary>
    /// Asks the manager whether to resume a match that was cut off, as soon as the server has said that it can go on. The question isn't
    /// repeated, however often the manager presses meanwhile.
    /// </summary>
    internal async Task OfferKept()
    {
        if (isOffering) return;
        isOffering = true;
        try
        {
            await Offer();
        }
        finally
        {
            isOffering = false;
        }
    }

    async Task Offer()
    {
        while (FindKept() is { } kept)
        {
            var answer = game.Server.SignedIn ? await Ask(ApiHelper.GetSimulationRejoinMatchData(kept.MatchId)) : new() { Status = AnswerStatus.Success };
            switch (answer?.Status)
            {
                case AnswerStatus.Success:
                    string standing = kept.Standing is not "" and var score ? $" at {score}" : "";
                    string question = $"Your match against {kept.Opponent} was cut off{standing}. Play on from there, or give it up and lose it?";
                    switch (await game.Dialogs.Ask("A match is waiting", question, "Give up", "Play on"))
                    {
                        case "Play on": ResumeMatch(); break;
                        case "Give up":
                            GiveUp(kept);
                            game.Frame?.LookAgain();
                            break;
                    }
                    return;
                case AnswerStatus.MatchForfeited:
                    kept.Forget();
                    game.Dialogs.Tell("No way back", $"Your match against {kept.Opponent} is over. {answer.Message}");
                    return;
            }
            await game.Screen!.Time.RealSeconds(Retry);
        }
    }

    async Task<ResponseDataModel?> Ask(Address<ResponseDataModel> address) =>
        await game.Screen!.Result(game.Server.Send(address)) is { Ok: true } answer ? Json.TryFromJson<ResponseDataModel>(answer.Text) : null;

    void ResumeMatch()
    {
        if (FindKept() is { } kept) game.Go(kept.Arguments);
    }

    /// <summary>Gives up the match, which is lost. The server is told, without waiting for its response.</summary>
    internal void GiveUp(KeptMatch kept)
    {
        kept.Forget();
        if (game.Server.SignedIn) game.Server.Tell(ApiHelper.ForfeitCaptainModeF5Match(kept.MatchId));
    }
}
