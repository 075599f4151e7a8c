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
        while (MatchResults.FindFor(ManagerId) is { Count: > 0 } results)
        {
            foreach (var result in results)
            {
                if (await SendResult(result) is not { } summary)
                    continue;
                bool isAccepted = game.Server.HandleResponse(summary);
                if (isAccepted)
                    game.Run(() => ShowResult(result, summary));
            }
            await game.Screen!.Time.RealSeconds(RetrySeconds);
        }
    }

    async Task ShowResult(MatchResult result, MatchSummaryData summary)
    {
        string message = $"The result against {result.Opponent} is in: {summary.Match.ResultMessage}";
        bool wantsSummary = await game.Dialogs.Confirm("Match result", message, "Summary", "Close");
        if (wantsSummary)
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
        matchData.EngineVersion = CaptainedMatch.Version;
        matchData.ManagerLevel = game.Manager.ManagerLevel;
        matchData.HasCompletedTutorial = game.Manager.HasCompletedTutorial;
    }

    internal SavedMatch? FindSavedMatch() => SavedMatch.Find(game.Preferences, ManagerId);

    /// <summary>Stores the result of a finished match until the server has received it.</summary>
    internal MatchResult SaveResult(MatchViewPage page, IReadOnlyList<MatchAnswer> answers)
    {
        var result = MatchResult.Create(page, answers, ManagerId, game.Device.ResultCipher);
        MatchResults.Add(result);
        return result;
    }

    /// <summary>
    /// Sends a result, and returns the server's response, which may be a refusal. Null if there was no response: the
    /// result is then sent again later.
    /// </summary>
    internal async Task<MatchSummaryData?> SendResult(MatchResult result)
    {
        for (int attempt = 1; attempt <= MaxAttempts; attempt++)
        {
            var answer = await game.Screen!.WaitFor(game.Server.Send(result.Request));
            if (!answer.IsSuccess)
                continue;
            var summary = Json.TryFromJson<MatchSummaryData>(answer.Text);
            if (summary == null || !IsFinal(summary.Status))
                return null;
            MatchResults.Remove(result);
            return summary;
        }
        return null;
    }

    /// <summary>
    /// Whether the status means that the server has accepted or refused a result. Some statuses mean that it has
    /// accepted the result, but that the game has to show something else first.
    /// </summary>
    static bool IsFinal(string? status) =>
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
            await CheckSavedMatch();
        }
        finally
        {
            isOffering = false;
        }
    }

    /// <summary>Asks the server until it has said whether the match can continue, and then tells the manager.</summary>
    async Task CheckSavedMatch()
    {
        while (FindSavedMatch() is { } saved)
        {
            var answer = await RequestState(saved);
            if (answer?.Status == ResponseStatus.Success)
            {
                await AskToResume(saved);
                return;
            }
            if (answer?.Status == ResponseStatus.MatchForfeited)
            {
                saved.Delete();
                string message = $"Your match against {saved.Opponent} is over. {answer.Message}";
                game.Dialogs.ShowMessage("Match over", message);
                return;
            }
            await game.Screen!.Time.RealSeconds(RetrySeconds);
        }
    }

    /// <summary>
    /// Requests whether the match can continue. That is always possible for a manager without an account. Returns null
    /// if the server can't be reached.
    /// </summary>
    async Task<ApiResponse?> RequestState(SavedMatch saved)
    {
        if (!game.Server.IsSignedIn)
            return new() { Status = ResponseStatus.Success };
        var answer = await game.Screen!.WaitFor(game.Server.Send(ApiHelper.RejoinMatch(saved.MatchId)));
        return answer.IsSuccess ? Json.TryFromJson<ApiResponse>(answer.Text) : null;
    }

    async Task AskToResume(SavedMatch saved)
    {
        const string PlayOn = "Play on";
        const string GiveUp = "Give up";
        string score = saved.ScoreText;
        string interruption = score == "" ? "was interrupted" : $"was interrupted at {score}";
        string question =
            $"Your match against {saved.Opponent} {interruption}. Would you like to play on, or give up and lose?";
        string? answer = await game.Dialogs.Ask("Unfinished match", question, GiveUp, PlayOn);
        if (answer == PlayOn)
            ResumeMatch();
        else if (answer == GiveUp)
        {
            ForfeitMatch(saved);
            game.Frame?.RefreshPage();
        }
    }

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
