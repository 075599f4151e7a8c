namespace Vantrel.Game;

/// <summary>Saves a line-up, and handles the start of its match.</summary>
public abstract partial class LineupControllerBase<TView>
{
    const string HasSavedKey = "first_match_set_order";
    const string StartingHeading = "The match is starting";

    bool isSaving;

    /// <param name="keeps">Whether the line-up is also saved for other matches.</param>
    /// <param name="kind">The index of the kind under which the line-up is saved.</param>
    protected async Task<bool> Save(bool keeps, int kind)
    {
        var form = CreateForm(keeps, kind);
        var request = HasMatch ? ApiHelper.SaveLineup(MatchId, form) : ApiHelper.SaveDefaultLineup(form);
        isSaving = true;
        var response = await Request(request);
        isSaving = false;
        if (response == null)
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
        LeavePage(response);
        return true;
    }

    /// <param name="isDefault">Whether the line-up is also saved for other matches.</param>
    /// <param name="kindIndex">The index of the kind under which the line-up is saved.</param>
    LineupForm CreateForm(bool isDefault, int kindIndex)
    {
        var bowlFirstOrder = Data.CanSetBowlFirstLineup ? BowlFirstOrder : null;
        var form = LineupForm.Of(BatFirstOrder, bowlFirstOrder, Data.CanSetAggressionOrder);
        form.IsDefault = isDefault;
        if (IsForAlliance)
        {
            form.DefaultType = LineupRules.AllianceCupType;
            form.AllianceMatchDayId = Args.AllianceMatchDayId;
        }
        else
            form.DefaultType = Data.DefaultLineupTypes.ElementAtOrDefault(kindIndex)?.Type ?? LineupRules.DefaultType;
        return form;
    }

    void LeavePage(SaveLineupResponse response)
    {
        if (response.IsMatchAboutToBegin)
            Game.Go(new ToMatch(MatchId));
        else
            LeaveBeforeMatch();
        if (response.Preparation.MatchId == MatchId)
            Game.ShowPreparation(response, PreparationTask.Lineup, response.IsBeforeFirstMatch);
    }

    /// <summary>
    /// Takes a new manager home after the first save, and others back to where they came from. A save that leads to the
    /// match instead doesn't count as the first.
    /// </summary>
    void LeaveBeforeMatch()
    {
        const int LastLevelLedHome = 4;
        bool isFirstSave = Game.Preferences.GetInt(HasSavedKey) == 0;
        if (isFirstSave && Game.Manager.ManagerLevel <= LastLevelLedHome)
            Game.Go(new ToHome());
        else
        {
            NavigateBack();
            Game.Dialogs.ShowToast("Changes saved!");
        }
        Game.Preferences.SetInt(HasSavedKey, 1);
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
        if (!HasMatch)
            return;
        int startedMatchId = MatchId;
        RemoveMatch();
        // the manager may also have unsaved changes in an open editor, or be putting a player back in during a lesson
        bool isBeingChanged = !IsSaved || Lineup.FreePlaces > 0 || !WaitForEditors().IsCompleted;
        if (isBeingChanged)
            Game.Dialogs.ShowMessage(
                StartingHeading,
                "It's too late to change your side for this match. You can still finish this line-up and save it for other matches.",
                "Continue"
            );
        else
            Run(() => AskToWatch(startedMatchId));
    }

    /// <summary>
    /// Removes the match and the opponent from the line-up, which can only be used for other matches now.
    /// </summary>
    void RemoveMatch()
    {
        MatchId = NoMatch;
        Data.OpponentTeamName = "";
        Data.OpponentLogoUrl = "";
        Data.OpponentBattingOrder = [];
    }

    async Task AskToWatch(int matchId)
    {
        if (await Game.Dialogs.Confirm(StartingHeading, "This line-up will play.", "Watch", "Stay here"))
            Game.Go(new ToMatch(matchId, HasMatchStarted: true));
    }
}
