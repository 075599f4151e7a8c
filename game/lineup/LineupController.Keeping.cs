namespace Vantrel.Game;

/// <summary>Saving, and the line-ups that are kept for other matches.</summary>
public sealed partial class LineupController
{
    const string SavedBefore = "first_match_set_order";

    /// <summary>The line-ups of some kinds; null for a kind that is still free.</summary>
    async Task<(string Label, MatchOrder? Order)[]> LoadKept(List<DefaultMatchOrderType> kinds)
    {
        var kept = new List<(string, MatchOrder?)>();
        foreach (var kind in kinds)
        {
            bool isKept = page.AvailableLoadFromDefaultOptions.Exists(one => one.Type == kind.Type);
            var answer = isKept ? await Request(ApiHelper.GetDefaultMatchOrderAttributes(matchId, kind.Type)) : null;
            kept.Add((kind.Label, answer?.MatchOrder));
        }
        return [.. kept];
    }

    bool Spins(int playerId) => lineup.PlayerOf(playerId)?.GetBowlingStyleShortForm() == "Spin";

    async Task ShowKept()
    {
        Game.Events.LogNewUser("LINEUP_LOAD_CLICKED");
        var kinds = page.AvailableLoadFromDefaultOptions;
        var all = await LoadKept(kinds);
        var kept = all.Index().Where(one => one.Item.Order != null).ToArray();
        var view = Show(new KeptLineupsView());
        view.Show([.. kept.Select(one => (one.Item.Label, one.Item.Order!))], Spins, Array.FindIndex(kept, one => kinds[one.Index].Type == page.DefaultOrderType));
        view.Chosen = number =>
        {
            view.Leave();
            Run(() => TakeKept(kinds[kept[number].Index].Type));
        };
    }

    async Task TakeKept(string type)
    {
        if (type == page.DefaultOrderType || await Request(ApiHelper.GetDefaultMatchOrderAttributes(matchId, type)) is not { } kept) return;
        page.DefaultOrderType = kept.DefaultOrderType;
        lineup.Take(kept.MatchOrder, kept.SecondBattingMatchOrder);
        Show();
    }

    void AskToSave() => Run(async () =>
    {
        var kinds = await LoadKept(page.DefaultMatchOrderTypes);
        var popup = Show(new SaveLineupView());
        popup.Photo.Shirt = Game.Shirt;
        popup.Photo.Show(lineup.Side, First.CaptainId, First.WicketKeeperId);
        popup.Photo.Strength.ShowClubs(Game.Manager.ClubLogoUrl, page.OpponentLogoUrl);
        popup.Photo.Strength.Show(Strength(lineup.Side), page.OpponentBattingOrderData.Count > 0 ? Strength(page.OpponentBattingOrderData) : null);
        bool isMember = Game.Manager.IsMember;
        int open = isMember ? kinds.Length : 1;
        popup.CanKeep = !IsForAlliance && kinds.Length > 0;
        // without a match, it can only be kept
        popup.KeepIt.Enabled = matchId != -1;
        if (popup.CanKeep) popup.ShowKinds(kinds, open, Spins);
        if (popup.Kinds is { } choices)
            choices.Changed += kind =>
            {
                Game.Events.LogNewUser("LINEUP_CORVY_CLICKED");
                if (kind < open) return;
                choices.Chosen = 0;
                Game.Dialogs.ShowToast("You need to be a Corvalant to see more options!");
            };
        popup.Save.Pressed = () => popup.Run(() => Save(popup));
    });

    async Task Save(SaveLineupView popup)
    {
        string kind = IsForAlliance ? "ALLIANCE_WORLD_CUP_MATCH" : page.DefaultMatchOrderTypes.ElementAtOrDefault(popup.Kinds?.Chosen ?? 0)?.Type ?? "PRIMARY";
        var form = LineupForm.Of(First, page.CanCurrentUserSetBatSecondLineup ? Second : null, page.CanSetAggressionOrder);
        (form.IsDefault, form.DefaultType, form.AllianceMatchDayId) = (popup.KeepIt.On, kind, IsForAlliance ? Given.AllianceMatchDayId : null);
        if (await Request(matchId == -1 ? ApiHelper.SaveDefaultOrder(form) : ApiHelper.SaveOrder(matchId, form)) is not { } answer)
        {
            Game.Events.LogNewUser("LINEUP_SAVE_FAILED");
            return;
        }
        Game.Events.LogNewUser("LINEUP_SAVE_SUCCESS");
        saved = lineup.Written;
        popup.Leave();
        Close();
        GoOn(answer);
    }

    void GoOn(SetOrderResponse answer)
    {
        const int LastLevelLedHome = 4;
        bool isFirst = Game.Preferences.GetInt(SavedBefore) == 0 && Game.Manager.ManagerLevel <= LastLevelLedHome;
        if (answer.GotoMatchPage) Game.Go(new ToMatch(matchId));
        else if (Given.IsFromFtue || isFirst) Game.Go(new ToHome());
        else
        {
            Game.Frame?.ShowAgain();
            Game.Dialogs.ShowToast("Changes Saved!");
        }
        Game.Preferences.SetInt(SavedBefore, 1);
        if (answer.PreparationBarData.CorrespondingMatchId == matchId)
            Game.ShowPreparation(
                answer.PreparationBarData, Chore.Lineup, answer.OpponentTeamName, answer.OddsOfWinningBeforeTheAction, answer.OddsOfWinning,
                answer.IsFirstQualifierMatch);
    }

    /// <summary>The match doesn't wait. What the manager has set until now isn't lost: he can keep it for the next ones.</summary>
    void MatchBegins()
    {
        if (matchId == -1) return;
        matchId = -1;
        const string Late = "Your side goes out with the line-up that you saved before. You can still finish this one, and keep it for other matches.";
        Game.Dialogs.Tell("The match begins", Late, "Go on");
    }
}
