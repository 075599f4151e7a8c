namespace Vantrel.Game;

/// <summary>
/// The buttons that lead from a summary to the match itself, to pages that help the club to improve, and to the next
/// matches.
/// </summary>
public sealed partial class MatchSummaryController
{
    void WireButtons()
    {
        var match = summary.Match;
        View.MatchButton.Pressed = () => Game.Go(new ToPlayedMatch(match.Id));
        View.LinkPressed = route => OpenFromSummary(() => Game.Go(route));
        View.UpgradeButton?.Pressed = () => OpenFromSummary(() => Game.Go(new ToPersonalCoach()));
        View.KitButton?.Pressed = () => Run(OpenKit);
        View.CupPanel?.Pressed = () =>
            LeaveSummary(() => Game.Go(summary.Consequences.PageName, summary.Consequences.PageArguments));
        foreach (var (reason, button) in View.Improvements)
            button.Pressed = () => OpenImprovement(reason);

        if (View.CoachButton is { } coach)
            Wire(coach, new ToPersonalCoach(), "MATCH_SUMMARY_PAGE_REDIRECTED_PC_PAGE", onlyNew: true);
        if (View.RevengeButton is { } revenge)
            Wire(
                revenge,
                new ToRevenge(match.Id, "challenge_from_match_summary_revenge"),
                "MATCH_SUMMARY_PAGE_REVENGE_BUTTON_CLICKED",
                onlyNew: true
            );
        if (View.Preparation is { } preparation)
            ShowPreparation(preparation);
    }

    /// <summary>Connects the tasks for the next league match, and keeps them up to date.</summary>
    void ShowPreparation(PreparationPanel preparation)
    {
        int nextMatchId = summary.Preparation.MatchId;
        WirePreparation(preparation, nextMatchId);
        // when the next match is over, reload the summary to show the preparation for the one after it. The ID is
        // all that the summary has of the match, and enough to follow it
        var nextMatch = new Match { Id = nextMatchId, Status = MatchStatus.Live };
        SubscribeToScores([nextMatch], changed: _ => { }, refresh: () => LoadSummary());
        // once the manager has played enough matches, point them to the next task
        bool hasPlayedEnough = preparation.Tasks.Any(task => task is { Kind: PreparationTask.Matches, IsDone: true });
        if (summary.IsFiveOverMatch && hasPlayedEnough && preparation.NextTask is { } nextTask)
            Game.Assistant.PointAt(nextTask, Direction.Down);
    }

    void WirePreparation(PreparationPanel preparation, int nextMatchId)
    {
        preparation.LeagueButton.Pressed = () => OpenFromSummary(() => Game.Go(new ToLeague()));
        preparation.MatchButton.Pressed = () => OpenFromSummary(() => Game.Go(new ToMatch(nextMatchId)));
        preparation.InfoButton.Tip = () =>
        {
            Game.Events.LogForNewManager("F5_PREP_TOOLTIP");
            return new Hint(PreparationNews.Explanation);
        };
        foreach (var task in preparation.Tasks)
            task.Pressed = () => OpenTask(task.Data);
    }

    void OpenTask(MatchPreparationTask task)
    {
        string loggedName = task.Name.ToUpperInvariant().Replace(' ', '_');
        Game.Events.LogForNewManager($"F5_PREP_{loggedName}_CLICKED");
        if (task.BrowserLink != "")
            Game.Server.OpenLink(task.BrowserLink);
        else if (task.PageName.Contains("F5", StringComparison.OrdinalIgnoreCase))
            // not to the warm-up cup, which may be over
            LeaveSummary(() => Game.Go(IsWarmUpMatch ? new ToFiveOverLadder() : NextMatchRoute));
        else if (task.PageName != "")
            OpenFromSummary(() => Game.Go(task.PageName, task.PageArguments));
    }

    void OpenImprovement(LossReason reason)
    {
        Game.Events.Log($"SUMMARY_REASONS_FOR_LOSS_{reason.ButtonText}_CLICKED");
        OpenFromSummary(() => Game.Go(reason.PageName, reason.PageArguments));
    }

    /// <summary>
    /// Opens the page on which the manager can start the next match. That page also shows the progress made with this
    /// one.
    /// </summary>
    void OpenNextMatch()
    {
        if (summary.IsWorldTourMatch)
        {
            string result = IsWon ? "WIN" : "LOSS";
            Game.Events.LogForNewManager($"{Args.FiveOverMatchCount + 1}_{result}_CONTINUE_TOUR_CLICKED");
        }
        string? wonRound = WonWarmUpRound;
        if (wonRound != null && wonRound != FinalRound)
            Game.Events.Log($"{wonRound}_COMPLETED_TUTORIAL_RESUMED");
        LeaveSummary(() => Game.Go(NextMatchRoute));
    }

    /// <summary>
    /// Whether the manager has just played the match, or just collected its rewards. If so, the next page shows the
    /// progress they have made.
    /// </summary>
    bool IsNewResult => Args.Data != null || hasCollected;

    bool IsWarmUpMatch => summary.Consequences.PageName == PageNames.WarmUp;

    Route NextMatchRoute
    {
        get
        {
            if (summary.HasConqueredCountry)
                return new ToWorldTour();
            if (summary.IsWorldTourMatch)
                return new ToWorldTourRoute(summary.WorldTourCountryId);
            if (IsWarmUpMatch)
                return new ToWarmUpMatches();
            if (summary.Match.IsPoolMatch)
                return new ToFiveOverPool(ShowLeaderboardAnimation: IsWon && IsNewResult);
            if (!summary.IsFiveOverMatch || !IsNewResult)
                return new ToFiveOverLadder();
            return new ToFiveOverLadder(summary.Match.Id)
            {
                OldTierId = summary.OldTierId,
                NewTierId = summary.NewTierId,
                NewTierGroup = summary.NewTierGroup,
                NewTierName = summary.NewTierName,
                NewTierMessage = summary.NewTierMessage,
                HasReceivedRewards = hasCollected,
            };
        }
    }

    /// <summary>
    /// Opens a popup, or a page from which the manager can return to the summary. Neither is possible while the summary
    /// is itself a popup above its match, so it becomes a page first.
    /// </summary>
    void OpenFromSummary(Action open)
    {
        if (!IsAboveMatch)
        {
            open();
            return;
        }
        Game.Go(Args);
        var summaryPage = (MatchSummaryController)Game.Page!;
        summaryPage.View.ContinueFrom(View);
        Game.Screen!.Defer(open);
    }

    /// <summary>Leaves the summary, and keeps it out of the history.</summary>
    void LeaveSummary(Action open)
    {
        hasLeft = true;
        open();
    }
}
