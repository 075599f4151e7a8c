namespace Vantrel.Game;

/// <summary>Saves a line-up, and handles the start of its match.</summary>
public abstract partial class LineupControllerBase<TView>
{
    const string SavedBefore = "first_match_set_order";

    bool isSaving;

    /// <param name="keeps">Whether the line-up is also saved for other matches.</param>
    /// <param name="kind">The index of the kind under which the line-up is saved.</param>
    protected async Task<bool> Save(bool keeps, int kind)
    {
        var form = LineupForm.Of(
            BatFirstOrder,
            Data.CanSetBowlFirstLineup ? BowlFirstOrder : null,
            Data.CanSetAggressionOrder
        );
        string type = IsForAlliance
            ? LineupRules.AllianceCupType
            : Data.DefaultLineupTypes.ElementAtOrDefault(kind)?.Type ?? LineupRules.DefaultType;
        form.IsDefault = keeps;
        form.DefaultType = type;
        form.AllianceMatchDayId = IsForAlliance ? Args.AllianceMatchDayId : null;
        isSaving = true;
        var answer = await Request(
            MatchId == -1 ? ApiHelper.SaveDefaultLineup(form) : ApiHelper.SaveLineup(MatchId, form)
        );
        isSaving = false;
        if (answer == null)
        {
            Game.Events.LogForNewManager("LINEUP_SAVE_FAILED");
            // a player may have left the club since the page was loaded: reloading shows that his place is free
            await LoadSquad();
            return false;
        }
        Game.Events.LogForNewManager("LINEUP_SAVE_SUCCESS");
        savedSnapshot = Lineup.Snapshot;
        Data.Advice = "";
        OnSaved();
        LeavePage(answer);
        return true;
    }

    void LeavePage(SaveLineupResponse answer)
    {
        const int LastLevelLedHome = 4;
        bool isFirst = Game.Preferences.GetInt(SavedBefore) == 0 && Game.Manager.ManagerLevel <= LastLevelLedHome;
        if (answer.IsMatchAboutToBegin)
            Game.Go(new ToMatch(MatchId));
        else if (isFirst)
            Game.Go(new ToHome());
        else
        {
            NavigateBack();
            Game.Dialogs.ShowToast("Changes saved!");
        }
        // a new manager is taken home after the first save; a save that leads to the match instead doesn't count as the
        // first
        if (!answer.IsMatchAboutToBegin)
            Game.Preferences.SetInt(SavedBefore, 1);
        if (answer.Preparation.MatchId == MatchId)
            Game.ShowPreparation(answer, PreparationTask.Lineup, answer.IsBeforeFirstMatch);
    }

    /// <summary>
    /// Handles the start of the match while its line-up is still open. Unsaved changes aren't lost: the manager can
    /// keep them for other matches.
    /// </summary>
    protected async Task OnMatchStarted()
    {
        // wait for a pending save: if it reaches the server in time, the match opens after all
        while (isSaving)
            await NextFrame();
        await View.UntilShown();
        if (MatchId == -1)
            return;
        int match = MatchId;
        MatchId = -1;
        // the line-up can now only be used for other matches, so the opponent is removed
        Data.OpponentTeamName = "";
        Data.OpponentLogoUrl = "";
        Data.OpponentBattingOrder = [];
        // the manager may also have unsaved changes in an open editor
        if (IsSaved && WaitForEditors().IsCompleted)
        {
            Run(async () =>
            {
                if (
                    await Game.Dialogs.Confirm("The match is starting", "This line-up will play.", "Watch", "Stay here")
                )
                    Game.Go(new ToMatch(match, HasMatchStarted: true));
            });
            return;
        }
        const string Late =
            "It's too late to change your side for this match. You can still finish this line-up and save it for other matches.";
        Game.Dialogs.ShowMessage("The match is starting", Late, "Continue");
    }
}
