namespace Vantrel.Game;

/// <summary>Saves a line-up, and handles the start of its match.</summary>
public abstract partial class OrderController<TView>
{
    const string SavedBefore = "first_match_set_order";

    /// <summary>Whether a request to save is pending.</summary>
    bool isSaving;

    /// <param name="keeps">Whether the line-up is also kept for other matches.</param>
    /// <param name="kind">The index of the kind that it is kept as.</param>
    protected async Task<bool> Save(bool keeps, int kind)
    {
        var form = LineupForm.Of(First, Data.CanCurrentUserSetBatSecondLineup ? Second : null, Data.CanSetAggressionOrder);
        string type = IsForAlliance ? LineupRules.ForAllianceCup : Data.DefaultMatchOrderTypes.ElementAtOrDefault(kind)?.Type ?? LineupRules.Usual;
        (form.IsDefault, form.DefaultType, form.AllianceMatchDayId) = (keeps, type, IsForAlliance ? Args.AllianceMatchDayId : null);
        isSaving = true;
        var answer = await Request(MatchId == -1 ? ApiHelper.SaveDefaultOrder(form) : ApiHelper.SaveOrder(MatchId, form));
        isSaving = false;
        if (answer == null)
        {
            Game.Events.LogNewUser("LINEUP_SAVE_FAILED");
            // a player may have left the club meanwhile: reloading shows that the place is free
            await LoadSquad();
            return false;
        }
        Game.Events.LogNewUser("LINEUP_SAVE_SUCCESS");
        (saved, Data.Advice) = (Lineup.Written, "");
        LetGo();
        GoOn(answer);
        return true;
    }

    void GoOn(SetOrderResponse answer)
    {
        const int LastLevelLedHome = 4;
        bool isFirst = Game.Preferences.GetInt(SavedBefore) == 0 && Game.Manager.ManagerLevel <= LastLevelLedHome;
        if (answer.GotoMatchPage) Game.Go(new ToMatch(MatchId));
        else if (isFirst) Game.Go(new ToHome());
        else
        {
            Return();
            Game.Dialogs.ShowToast("Changes Saved!");
        }
        // a manager who went straight to the match is taken home after the next save instead
        if (!answer.GotoMatchPage) Game.Preferences.SetInt(SavedBefore, 1);
        if (answer.PreparationBarData.CorrespondingMatchId == MatchId)
            Game.ShowPreparation(answer, Chore.Lineup, answer.IsFirstQualifierMatch);
    }

    /// <summary>
    /// Handles the start of the match while its line-up is still open. Unsaved changes aren't lost: the manager can keep them for other matches.
    /// </summary>
    protected async Task MatchBegins()
    {
        // a pending request may still be in time, and then leads to the match
        while (isSaving) await NextFrame();
        await View.UntilShown();
        if (MatchId == -1) return;
        int match = MatchId;
        MatchId = -1;
        // from now on, the line-up is for other matches
        (Data.OpponentTeamName, Data.OpponentLogoUrl, Data.OpponentBattingOrderData) = ("", "", []);
        // an open editor may hold changes too
        if (IsSaved && UntilSet().IsCompleted)
        {
            Run(async () =>
            {
                if (await Game.Dialogs.Confirms("The match begins", "Your side goes out with this line-up.", "Watch", "Stay here"))
                    Game.Go(new ToMatch(match, HasMatchStarted: true));
            });
            return;
        }
        const string Late = "Your side goes out without these changes. You can still finish this line-up, and keep it for other matches.";
        Game.Dialogs.Tell("The match begins", Late, "Continue");
    }
}
