namespace Vantrel.Game;

/// <summary>Stores match results that the server hasn't received yet, and a match that was cut off.</summary>
public sealed class MatchStorage(GameManager game)
{
    const int MaxAttempts = 3;

    /// <summary>Seconds to wait before a request is repeated, if the server couldn't be reached.</summary>
    const int RetrySeconds = 10;

    bool isOffering;

    /// <summary>Whether the manager wants to decide every ball rather than every over, in matches that offer the choice.</summary>
    public bool DecidesEveryBall
    {
        get => game.Preferences.GetInt("decides_every_ball") == 1;
        set => game.Preferences.SetInt("decides_every_ball", value ? 1 : 0);
    }

    /// <summary>Opens a match that can be played ball by ball or over by over.</summary>
    /// <param name="from">The view in which the manager asked for the match. If they have left it since, nothing happens.</param>
    public void OpenMatch(int id, View from)
    {
        if (from.IsVisible) game.Go(new ToMatchScene(id, DecidesEveryBall ? ToMatchScene.ByBalls : ToMatchScene.ByOvers));
    }

    /// <summary>-1 for a manager without an account.</summary>
    int ManagerId => game.Manager.UserId;

    MatchResults MatchResults => field ??= new(game.Preferences);

    /// <summary>Sends the results that the server hasn't received yet, until it has them all.</summary>
    internal async Task SendSavedResults()
    {
        while (MatchResults.Of(ManagerId) is { Count: > 0 } results)
        {
            foreach (var result in results)
                if (await SendResult(result) is { } summary && game.Server.HandleResponse(summary)) game.Run(() => ShowResult(result, summary));
            await game.Screen!.Time.RealSeconds(RetrySeconds);
        }
    }

    async Task ShowResult(MatchResult result, MatchSummaryData summary)
    {
        if (await game.Dialogs.Confirm("Match result", $"The result against {result.Opponent} is in: {summary.Match.ResultMessage}", "Summary", "Close"))
            game.Go(new ToMatchSummary(result.MatchId, Data: summary));
    }

    /// <summary>Returns the stored match if this one has been stored since it began. Otherwise, it is stored from now on.</summary>
    internal SavedMatch GetOrSaveMatch(ToMatchScene arguments, MatchViewPage matchData)
    {
        if (FindSavedMatch() is { } saved && saved.Route.Id == arguments.Id) return saved;
        if (matchData.Seed == 0) SetSeed(matchData);
        return SavedMatch.Create(game.Preferences, ManagerId, arguments, matchData);
    }

    /// <summary>Sets the random seed and the manager's level, for a match that doesn't get its seed from a server.</summary>
    void SetSeed(MatchViewPage matchData)
    {
        (matchData.Seed, matchData.EngineVersion) = (game.Dice.Next(1, int.MaxValue), MatchFlow.Version);
        (matchData.ManagerLevel, matchData.HasCompletedTutorial) = (game.Manager.ManagerLevel, game.Manager.HasCompletedTutorial);
    }

    internal SavedMatch? FindSavedMatch() => SavedMatch.Find(game.Preferences, ManagerId);

    /// <summary>Stores the result of a finished match until the server has received it.</summary>
    internal MatchResult SaveResult(MatchViewPage page, IReadOnlyList<MatchAnswer> answers)
    {
        var result = MatchResult.Of(page, answers, ManagerId, game.Device.ResultCipher);
        MatchResults.Add(result);
        return result;
    }

    /// <summary>Returns the server's answer, which may be a refusal. Null if there was none: the result is then sent again another time.</summary>
    internal async Task<MatchSummaryData?> SendResult(MatchResult result)
    {
        for (int left = MaxAttempts; left > 0; left--)
        {
            var answer = await game.Screen!.WaitFor(game.Server.Send(result.Address));
            if (!answer.IsSuccess) continue;
            if (Json.TryFromJson<MatchSummaryData>(answer.Text) is not { Status: var status } summary || !IsAnswered(status)) break;
            MatchResults.Remove(result);
            return summary;
        }
        return null;
    }

    /// <summary>
    /// Whether the server has accepted or refused a result. Some statuses mean that it was accepted, but something else is to be shown first.
    /// </summary>
    static bool IsAnswered(string? status) => status is ResponseStatus.Success or ResponseStatus.Error
        or ResponseStatus.LevelReached or ResponseStatus.LeagueRequired or ResponseStatus.SummaryRequired or ResponseStatus.HasLostLeague;

    /// <summary>
    /// Asks the manager whether to resume a match that was cut off, as soon as the server has said that it can go on. The question isn't
    /// repeated, however often the manager presses meanwhile.
    /// </summary>
    internal async Task OfferToResume()
    {
        if (isOffering) return;
        isOffering = true;
        try
        {
            await AskToResume();
        }
        finally
        {
            isOffering = false;
        }
    }

    async Task AskToResume()
    {
        while (FindSavedMatch() is { } saved)
        {
            var answer = game.Server.IsSignedIn ? await RequestState(ApiHelper.RejoinMatch(saved.MatchId)) : new() { Status = ResponseStatus.Success };
            switch (answer?.Status)
            {
                case ResponseStatus.Success:
                    string standing = saved.ScoreText is not "" and var score ? $" at {score}" : "";
                    string question = $"Your match against {saved.Opponent} was cut off{standing}. Play on from there, or give it up and lose it?";
                    switch (await game.Dialogs.Ask("A match is waiting", question, "Give up", "Play on"))
                    {
                        case "Play on": ResumeMatch(); break;
                        case "Give up":
                            ForfeitMatch(saved);
                            game.Frame?.RefreshPage();
                            break;
                    }
                    return;
                case ResponseStatus.MatchForfeited:
                    saved.Delete();
                    game.Dialogs.ShowMessage("No way back", $"Your match against {saved.Opponent} is over. {answer.Message}");
                    return;
            }
            await game.Screen!.Time.RealSeconds(RetrySeconds);
        }
    }

    async Task<ResponseDataModel?> RequestState(ApiRequest<ResponseDataModel> request) =>
        await game.Screen!.WaitFor(game.Server.Send(request)) is { IsSuccess: true } answer ? Json.TryFromJson<ResponseDataModel>(answer.Text) : null;

    void ResumeMatch()
    {
        if (FindSavedMatch() is { } saved) game.Go(saved.Route);
    }

    /// <summary>Gives up the match, which is lost. The server is told, without waiting for its response.</summary>
    internal void ForfeitMatch(SavedMatch saved)
    {
        saved.Delete();
        if (game.Server.IsSignedIn) game.Server.SendAndForget(ApiHelper.ForfeitF5Match(saved.MatchId));
    }
}
