namespace Vantrel.Game;

/// <summary>The buttons that lead on from a summary: to the match itself, to what makes the club better, and to the next matches.</summary>
public sealed partial class MatchSummaryController
{
    void WireWays()
    {
        var match = summary.Match;
        View.MatchButton.Pressed = () => Game.Go(new ToPlayedMatch(match.Id));
        View.UpgradeButton?.Pressed = () => LeadOn(() => Game.Go(new ToPersonalCoach()));
        foreach (var (reason, button) in View.WaysToDoBetter) button.Pressed = () => DoBetter(reason);
        if (View.RevengeButton is { } revenge)
            Wire(revenge, new ToRevenge(match.Id, "challenge_from_match_summary_revenge"), "MATCH_SUMMARY_PAGE_REVENGE_BUTTON_CLICKED", onlyNew: true);
        View.Leads = route => LeadOn(() => Game.Go(route));
        var cup = summary.TournamentMatchData;
        View.CupPanel?.Pressed = () => GoOn(() => Game.Go(cup.Page, cup.BundleData));
        if (View.KitButton is { } kit) kit.Pressed = () => Run(OpenKit);
        if (View.CoachButton is { } coach) Wire(coach, new ToPersonalCoach(), "MATCH_SUMMARY_PAGE_REDIRECTED_PC_PAGE", onlyNew: true);
        if (View.Preparation is { } preparation) WirePreparation(preparation);
    }

    void WirePreparation(PreparationPanel preparation)
    {
        int next = summary.PreparationBarData.CorrespondingMatchId;
        preparation.LeagueButton.Pressed = () => LeadOn(() => Game.Go(new ToLeague()));
        preparation.MatchButton.Pressed = () => LeadOn(() => Game.Go(new ToMatch(next)));
        preparation.InfoButton.Tip = () =>
        {
            Game.Events.LogNewUser("F5_PREP_TOOLTIP");
            return new Hint(PreparationNews.Meaning);
        };
        foreach (var task in preparation.Tasks) task.Pressed = () => Prepare(task.Data);
        // when the next match is over, there is another one to prepare for
        FollowScores([new() { Id = next, Status = MatchStatus.Live }], _ => { }, () => Fetch());
        // managers who have played enough matches are shown the next task
        if (summary.IsF5PoolMatch && preparation.Next is { } toDo && preparation.Tasks.Any(task => task is { Kind: Chore.Matches, IsDone: true }))
            Game.Assistant.PointAt(toDo, Direction.Down);
    }

    void Prepare(PreparationToolTipsData task)
    {
        Game.Events.LogNewUser($"F5_PREP_{task.Name.ToUpperInvariant().Replace(' ', '_')}_CLICKED");
        if (task.BrowserLink != "") Game.Server.OpenLink(task.BrowserLink);
        else if (task.PrefabPath.Contains("F5", StringComparison.OrdinalIgnoreCase)) GoOn(() => Game.Go(NextMatch));
        else if (task.PrefabPath != "") LeadOn(() => Game.Go(task.PrefabPath, task.BundleData));
    }

    void DoBetter(LossReasonDataRow reason)
    {
        Game.Events.Log($"SUMMARY_REASONS_FOR_LOSS_{reason.ButtonText}_CLICKED");
        LeadOn(() => Game.Go(reason.PrefabPath, reason.BundleData));
    }

    /// <summary>Leads to the page of the next match, which shows how far this one has brought the manager.</summary>
    void PlayMore()
    {
        if (summary.IsWorldTourMatch)
            Game.Events.LogNewUser($"{Args.CountOfCompletedF5PoolMatches + 1}_{(IsWon ? "WIN" : "LOSS")}_CONTINUE_TOUR_CLICKED");
        if (WarmUpWon is { } round and not "FINAL") Game.Events.Log($"{round}_COMPLETED_TUTORIAL_RESUMED");
        GoOn(() => Game.Go(NextMatch));
    }

    /// <summary>
    /// Whether the manager has come from the match, or has just collected its rewards. What an earlier match has changed isn't shown as news again.
    /// </summary>
    bool IsNews => Args.Data != null || hasCollected;

    Route NextMatch =>
        summary.ShouldRedirectToCountriesPage ? new ToWorldTour()
        : summary.IsWorldTourMatch ? new ToWorldTourRoute(summary.WorldTourCountryId)
        : summary.TournamentMatchData.Page == PageNames.WarmUp ? new ToWarmUpMatches()
        : summary.Match.IsF5PoolMatch ? new ToF5Pool(ShowLeaderboardAnimation: IsWon && IsNews)
        : !summary.IsF5PoolMatch || !IsNews ? new ToF5Ladder()
        : new ToF5Ladder(summary.Match.Id)
        {
            ChallengerTeamOldTierId = summary.ChallengerTeamOldTierId, ChallengerTeamNewTierId = summary.ChallengerTeamNewTierId,
            AnimationImagePath = summary.AnimationImagePath, GroupName = summary.GroupName, GroupLevel = summary.GroupLevel,
            HasRecievedRewardsForMatch = hasCollected,
        };

    /// <summary>
    /// Leads to a page from which the manager comes back, or to something above a page. Neither is possible from a summary that lies above its match,
    /// so it becomes a page of its own first.
    /// </summary>
    void LeadOn(Action there)
    {
        if (!IsAboveMatch)
        {
            there();
            return;
        }
        Game.Go(Args);
        ((MatchSummaryController)Game.Page!).View.GoOnFrom(View);
        Game.Screen!.Soon(there);
    }

    /// <summary>Leads to the pages for which the match was played, and keeps the summary out of the history.</summary>
    void GoOn(Action there)
    {
        hasGoneOn = true;
        there();
    }
}
