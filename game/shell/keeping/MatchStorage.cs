namespace Vantrel.Game;

/// <summary>Stores match results that the server hasn't received yet, and an interrupted match.</summary>
public sealed class MatchStorage(GameManager game)
{
    const int MaxAttempts = 3;

    /// <summary>Seconds to wait before a request is repeated, if the server couldn't be reached.</summary>
    const int RetrySeconds = 10;

    bool isOffering;

    /// <summary>
    /// Whether the manager wants to decide every ball rather than every over, in matches that offer the choice.
    /// </summary>
    public bool DecidesEveryBall
    {
        get => game.Preferences.GetInt("decides_every_ball") == 1;
        set => game.Preferences.SetInt("decides_every_ball", value ? 1 : 0);
    }

    /// <summary>
    /// Opens a match that can be played ball by ball or over by over, in the way that the manager prefers.
    /// </summary>
    /// <param name="from">The view in which the manager asked for the match. If they have left it since, nothing
    /// happens.</param>
    public void OpenMatch(int id, View from)
    {
        if (from.IsVisible)
            game.Go(new ToMatchScene(id, DecidesEveryBall ? ToMatchScene.ByBalls : ToMatchScene.ByOvers));
    }

    /// <summary>-1 for a manager without an account.</summary>
    int ManagerId => game.Manager.UserId;

    MatchResults MatchResults => field ??= new(game.Preferences);

    /// <summary>Sends the stored results until the server has received them all.</summary>
    internal async Task SendSavedResults()
    {
        while (MatchResults.Of(ManagerId) is { Count: > 0 } results)
        {
            foreach (var result in results)
                if (await SendResult(result) is { } summary && game.Server.HandleResponse(summary))
                    game.Run(() => ShowResult(result, summary));
            await game.Screen!.Time.RealSeconds(RetrySeconds);
        }
    }

    async Task ShowResult(MatchResult result, MatchSummaryData summary)
    {
        if (
            await game.Dialogs.Confirm(
                "Match result",
                $"The result against {result.Opponent} is in: {summary.Match.ResultMessage}",
                "Summary",
                "Close"
            )
        )
            game.Go(new ToMatchSummary(result.MatchId, Data: summary));
    }

    /// <summary>
    /// Returns the saved match if it is the one about to be played. Otherwise, saves the given match in its place.
    /// </summary>
    internal SavedMatch GetOrSaveMatch(ToMatchScene arguments, MatchViewPage matchData)
    {
        if (FindSavedMatch() is { } saved && saved.Route.Id == arguments.Id)
            return saved;
        if (matchData.Seed == 0)
            SetSeed(matchData);
        return SavedMatch.Create(game.Preferences, ManagerId, arguments, matchData);
    }

    /// <summary>
    /// Sets what the server hasn't provided: the random seed, the engine version and the manager's level.
    /// </summary>
    void SetSeed(MatchViewPage matchData)
    {
        matchData.Seed = game.Dice.Next(1, int.MaxValue);
        matchData.EngineVersion = MatchFlow.Version;
        matchData.ManagerLevel = game.Manager.ManagerLevel;
        matchData.HasCompletedTutorial = game.Manager.HasCompletedTutorial;
    }

    internal SavedMatch? FindSavedMatch() => SavedMatch.Find(game.Preferences, ManagerId);

    /// <summary>Stores the result of a finished match until the server has received it.</summary>
    internal MatchResult SaveResult(MatchViewPage page, IReadOnlyList<MatchAnswer> answers)
    {
        var result = MatchResult.Of(page, answers, ManagerId, game.Device.ResultCipher);
        MatchResults.Add(result);
        return result;
    }

    /// <summary>
    /// Sends a result, and returns the server's response, which may be a refusal. Null if there was no response: the
    /// result is then sent again later.
    /// </summary>
    internal async Task<MatchSummaryData?> SendResult(MatchResult result)
    {
        for (int left = MaxAttempts; left > 0; left--)
        {
            var answer = await game.Screen!.WaitFor(game.Server.Send(result.Request));
            if (!answer.IsSuccess)
                continue;
            if (
                Json.TryFromJson<MatchSummaryData>(answer.Text) is not { Status: var status } summary
                || !IsAnswered(status)
            )
                break;
            MatchResults.Remove(result);
            return summary;
        }
        return null;
    }

    /// <summary>
    /// Whether the status means that the server has accepted or refused a result. Some statuses mean that it has
    /// accepted the result, but that the game has to show something else first.
    /// </summary>
    static bool IsAnswered(string? status) =>
        status
            is ResponseStatus.Success
                or ResponseStatus.Error
                or ResponseStatus.LevelReached
                or ResponseStatus.LeagueRequired
                or ResponseStatus.SummaryRequired
                or ResponseStatus.HasLostLeague;

    /// <summary>
    /// Asks the manager whether to resume an interrupted match, after the server has confirmed that it can continue.
    /// Does nothing if the manager is already being asked.
    /// </summary>
    internal async Task OfferToResume()
    {
        if (isOffering)
            return;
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
            var answer = game.Server.IsSignedIn
                ? await RequestState(ApiHelper.RejoinMatch(saved.MatchId))
                : new() { Status = ResponseStatus.Success };
            switch (answer?.Status)
            {
                case ResponseStatus.Success:
                    string standing = saved.ScoreText is not "" and var score ? $" at {score}" : "";
                    string question =
                        $"Your match against {saved.Opponent} was interrupted{standing}. Would you like to play on, or give up and lose?";
                    switch (await game.Dialogs.Ask("Unfinished match", question, "Give up", "Play on"))
                    {
                        case "Play on":
                            ResumeMatch();
                            break;
                        case "Give up":
                            ForfeitMatch(saved);
                            game.Frame?.RefreshPage();
                            break;
                    }
                    return;
                case ResponseStatus.MatchForfeited:
                    saved.Delete();
                    game.Dialogs.ShowMessage(
                        "Match over",
                        $"Your match against {saved.Opponent} is over. {answer.Message}"
                    );
                    return;
            }
            await game.Screen!.Time.RealSeconds(RetrySeconds);
        }
    }

    async Task<ApiResponse?> RequestState(ApiRequest<ApiResponse> request) =>
        await game.Screen!.WaitFor(game.Server.Send(request)) is { IsSuccess: true } answer
            ? Json.TryFromJson<ApiResponse>(answer.Text)
            : null;

    void ResumeMatch()
    {
        if (FindSavedMatch() is { } saved)
            game.Go(saved.Route);
    }

    /// <summary>Gives up the match, which counts as lost. Tells the server without waiting for its response.</summary>
    internal void ForfeitMatch(SavedMatch saved)
    {
        saved.Delete();
        if (game.Server.IsSignedIn)
            game.Server.SendAndForget(ApiHelper.ForfeitFiveOverMatch(saved.MatchId));
    }
}
