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
            var answer = isKept ? await Request<DefaultMatchOrderData>(ApiHelper.GetDefaultMatchOrderAttributes(matchId, kind.Type)) : null;
            kept.Add((kind.Label, answer?.MatchOrder));
        }
        return [.. kept];
    }

    bool Spins(int playerId) => PlayerOf(playerId)?.GetBowlingStyleShortForm() == "Spin";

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
        if (type == page.DefaultOrderType || await Request<DefaultMatchOrderData>(ApiHelper.GetDefaultMatchOrderAttributes(matchId, type)) is not { } kept) return;
        page.DefaultOrderType = kept.DefaultOrderType;
        Take(kept.MatchOrder, kept.SecondBattingMatchOrder);
        Show();
    }

    void AskToSave() => Run(async () =>
    {
        var kinds = await LoadKept(page.DefaultMatchOrderTypes);
        var popup = Show(new SaveLineupView());
        popup.Photo.Shirt = Game.Shirt;
        popup.Photo.Show(Side, First.CaptainId, First.WicketKeeperId);
        popup.Photo.Strength.ShowClubs(Game.CurrentUserData?.ClubLogoUrl ?? "", page.OpponentLogoUrl);
        popup.Photo.Strength.Show(Strength(Side), page.OpponentBattingOrderData.Count > 0 ? Strength(page.OpponentBattingOrderData) : null);
        bool isMember = Game.CurrentUserData is { IsCorvalant: true };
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
        var address = matchId == -1 ? ApiHelper.SaveDefaultOrder() : ApiHelper.SaveOrder(matchId);
        if (await Request<SetOrderResponse>(address, Form(popup.KeepIt.On, kind)) is not { } answer)
        {
            Game.Events.LogNewUser("LINEUP_SAVE_FAILED");
            return;
        }
        Game.Events.LogNewUser("LINEUP_SAVE_SUCCESS");
        saved = Written;
        popup.Leave();
        Close();
        GoOn(answer);
    }

    void GoOn(SetOrderResponse answer)
    {
        bool isFirst = Game.Preferences.GetInt(SavedBefore) == 0 && Game.CurrentUserData is { ManagerLevel: <= 4 };
        if (answer.GotoMatchPage) Game.Go(new ToMatch(matchId));
        else if (Given.IsFromFtue || isFirst) Game.Go(new ToHome());
        else if (matchId != -1) Game.Go(new ToTeamMatches());
        else Game.Dialogs.ShowToast("Changes Saved!");
        Game.Preferences.SetInt(SavedBefore, 1);
        if (answer.PreparationBarData.CorrespondingMatchId == matchId)
            Game.ShowPreparation(
                answer.PreparationBarData, Chore.Lineup, answer.OpponentTeamName, answer.OddsOfWinningBeforeTheAction, answer.OddsOfWinning,
                answer.IsFirstQualifierMatch);
    }

    IEnumerable<KeyValuePair<string, string>> Form(bool keep, string kind)
    {
        bool hasSecond = page.CanCurrentUserSetBatSecondLineup;
        return
        [
            .. Places("batting_order", First), .. Overs("bowling_order", First),
            .. hasSecond ? [.. Places("bowl_first_batting_order", Second), .. Overs("bowl_first_bowling_order", Second)] : Array.Empty<KeyValuePair<string, string>>(),
            Field("has_choosen_aggression", page.CanSetAggressionOrder ? 1 : 0),
            .. page.CanSetAggressionOrder ? Levels("aggression_order", First) : [],
            .. hasSecond ? Levels("bat_second_aggression_order", Second) : [],
            Field("captain", First.CaptainId), Field("wicket_keeper", First.WicketKeeperId), Field("toss", First.Toss),
            Field("powerplay_over", First.PowerplayOver), Field("batting_first_target", First.BattingFirstTarget),
            Field("isDefault", keep ? 1 : 0), new("defaultType", kind),
            .. IsForAlliance ? [Field("alliance_match_day_id", Given.AllianceMatchDayId)] : Array.Empty<KeyValuePair<string, string>>(),
            .. hasSecond ? [Field("bowl_first_powerplay_over", Second.PowerplayOver)] : Array.Empty<KeyValuePair<string, string>>(),
        ];

        static KeyValuePair<string, string> Field(string name, int value) => new(name, $"{value}");
        static IEnumerable<KeyValuePair<string, string>> Places(string name, MatchOrder order) =>
            order.BattingPositions.Select(place => Field($"{name}[{place.Position - 1}]", place.PlayerId));
        static IEnumerable<KeyValuePair<string, string>> Overs(string name, MatchOrder order) =>
            order.BowlingPositions.Select(over => Field($"{name}[{over.OverNumber}]", over.PlayerId));
        static IEnumerable<KeyValuePair<string, string>> Levels(string name, MatchOrder order) =>
            order.GetAggressionValues().Select((level, phase) => Field($"{name}[{phase}]", level));
    }

    /// <summary>The match doesn't wait. What the manager has set until now isn't lost: he can keep it for the next ones.</summary>
    void MatchBegins()
    {
        if (matchId == -1) return;
        matchId = -1;
        Game.Dialogs.ShowWarningDialog(
            "The match begins", "Your side goes out with the line-up that you saved before. You can still finish this one, and keep it for other matches.", "Go on", null);
    }
}
