namespace Vantrel.Game;

/// <summary>Where a line-up goes when it is set, or when its match begins.</summary>
public abstract partial class OrderController<TView>
{
    const string SavedBefore = "first_match_set_order";

    /// <summary>What he saves is on its way.</summary>
    bool isSaving;

    /// <param name="keeps">Whether it is also kept for other matches.</param>
    /// <param name="kind">As what; the number of one of the kinds that can be kept.</param>
    protected async Task<bool> Save(bool keeps, int kind)
    {
        var form = LineupForm.Of(First, Data.CanCurrentUserSetBatSecondLineup ? Second : null, Data.CanSetAggressionOrder);
        string type = IsForAlliance ? LineupRules.ForAllianceCup : Data.DefaultMatchOrderTypes.ElementAtOrDefault(kind)?.Type ?? LineupRules.Usual;
        (form.IsDefault, form.DefaultType, form.AllianceMatchDayId) = (keeps, type, IsForAlliance ? Given.AllianceMatchDayId : null);
        isSaving = true;
        var answer = await Request(MatchId == -1 ? ApiHelper.SaveDefaultOrder(form) : ApiHelper.SaveOrder(MatchId, form));
        isSaving = false;
        if (answer == null)
        {
            Game.Events.LogNewUser("LINEUP_SAVE_FAILED");
            // somebody may have left the club meanwhile: then his place is seen to be free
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
        // who hurries to his match hasn't been led home yet
        if (!answer.GotoMatchPage) Game.Preferences.SetInt(SavedBefore, 1);
        if (answer.PreparationBarData.CorrespondingMatchId == MatchId)
            Game.ShowPreparation(answer, Chore.Lineup, answer.IsFirstQualifierMatch);
    }

    /// <summary>The match doesn't wait. What the manager has set until now isn't lost: he can keep it for the next ones.</summary>
    protected async Task MatchBegins()
    {
        // it may still have come in time, and leads to the match then
        while (isSaving) await NextFrame();
        await View.UntilShown();
        if (MatchId == -1) return;
        int match = MatchId;
        MatchId = -1;
        // what he still sets is for other matches
        (Data.OpponentTeamName, Data.OpponentLogoUrl, Data.OpponentBattingOrderData) = ("", "", []);
        // what still lies open may hold changes, too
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
