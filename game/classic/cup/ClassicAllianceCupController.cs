namespace Vantrel.Game;

/// <summary>The alliance cup with its ties, table and match days on one page.</summary>
[Classic]
public sealed class ClassicAllianceCupController() : PageController<ClassicAllianceCupView, ToAllianceCup>(new())
{
    protected override void OnStart()
    {
        View.AlliancePressed = alliance => Game.Go(new ToAlliance(alliance.Id));
        View.SeriesPressed = day => Run(() => ShowSeries(day));
        View.CountdownCompleted = Refresh;
        AutoRefresh(Refresh);
    }

    void Refresh() => Load(View, ApiHelper.GetAllianceCupOverview(), cup =>
        {
            int own = Game.Manager.AllianceId;
            View.Rules.Pressed = () => Game.Dialogs.ShowLongMessage(cup.Rules, "Rules");
            View.Rewards.Pressed = () => Game.Dialogs.ShowLongMessage(cup.Rewards, "Rewards");
            View.Show(cup, own);
            Run(async () =>
            {
                if (cup.ShowGroupTab && await Request(ApiHelper.GetAllianceCupGroup()) is { } group)
                    View.ShowGroup(group, own);
                if (cup.ShowKnockoutTab && await Request(ApiHelper.GetAllianceCupKnockouts()) is { } knockouts)
                    View.ShowKnockouts(knockouts);
            });
        });

    async Task ShowSeries(int day)
    {
        if (day == 0)
        {
            Game.Dialogs.ShowToast(AllianceCupController.UpcomingMessage);
            return;
        }
        if (await Request(ApiHelper.GetAllianceMatchDayMatches(day)) is not { } series)
            return;
        var popup = Show(new SeriesMatchesView(series, Game.Manager.ClubId));
        popup.MatchPressed = match =>
        {
            popup.ClosePopup();
            Game.Go(new ToMatchSummary(match.Id));
        };
        popup.ChallengeButton.Pressed = () =>
            Run(async () =>
            {
                popup.ClosePopup();
                await Game.OpenPopup(new ToAllianceMatchDay(day)).UntilClosed();
                Refresh();
            });
        popup.LendButton.Pressed = () => Run(() => ChooseBorrower(day, popup));
    }

    async Task ChooseBorrower(int day, SeriesMatchesView series)
    {
        if (await Request(ApiHelper.GetClubsToLendTo(day)) is not { Teams: var teams })
            return;
        await RootView.UntilShown();
        Game.Dialogs.Choose("Select team", teams, team => Run(() => ChoosePlayer(team, day, series)));
    }

    async Task ChoosePlayer(NamedId team, int day, SeriesMatchesView series)
    {
        if (await Request(ApiHelper.GetLendableMatchDayPlayers(day, team.Id)) is not { Players: var players })
            return;
        await RootView.UntilShown();
        Game.Dialogs.ChoosePlayer(players, player => Run(async () =>
            {
                string meaning = $"He'll play for {team} in this series, not for you. You can't call him back.";
                if (!await Game.Dialogs.Confirm($"Lend {player.Name}?", meaning))
                    return;
                if (await Request(ApiHelper.LendMatchDayPlayer(day, player.Id, team.Id)) is { } answer)
                    Game.Dialogs.ShowToast(answer);
                if (await Request(ApiHelper.GetAllianceMatchDayMatches(day), quiet: true) is { } updatedSeries)
                    series.UpdateLendButton(updatedSeries);
            }));
    }
}
