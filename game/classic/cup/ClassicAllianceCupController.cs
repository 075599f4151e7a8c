/*
 * Loads the overview of the cup, shows it, and then adds the group and the knockouts if the
 * overview says that they have a tab. Pressing a series opens a popup with its matches, from which
 * the manager can go to the match day or lend a player. Lending is a chain of methods, each of
 * which makes a request and hands its result to the next through a dialog. A request without an
 * answer ends the chain before the player is lent.
 */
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

    void Refresh() => Load(View, ApiHelper.GetAllianceCupOverview(), ShowCup);

    void ShowCup(AllianceCupOverviewData cup)
    {
        int ownAllianceId = Game.Manager.AllianceId;
        // Set again after each load, because the handlers hold on to the texts of this answer.
        View.Rules.Pressed = () => Game.Dialogs.ShowLongMessage(cup.Rules, "Rules");
        View.Rewards.Pressed = () => Game.Dialogs.ShowLongMessage(cup.Rewards, "Rewards");
        View.Show(cup, ownAllianceId);
        // Runs after the overview is on show, so the page doesn't wait for the two further
        // requests.
        Run(() => LoadStages(cup, ownAllianceId));
    }

    /// <summary>
    /// The requests run one after the other. A missing group doesn't keep the knockouts from being
    /// loaded.
    /// </summary>
    async Task LoadStages(AllianceCupOverviewData cup, int ownAllianceId)
    {
        if (cup.ShowGroupTab)
        {
            var group = await Request(ApiHelper.GetAllianceCupGroup());
            if (group != null)
                View.ShowGroup(group, ownAllianceId);
        }
        if (cup.ShowKnockoutTab)
        {
            var knockouts = await Request(ApiHelper.GetAllianceCupKnockouts());
            if (knockouts != null)
                View.ShowKnockouts(knockouts);
        }
    }

    async Task ShowSeries(int day)
    {
        // Series that haven't started share the ID 0, which identifies no series to ask the server
        // for, so only a message is shown.
        if (day == SeriesDay.NotStarted)
        {
            Game.Dialogs.ShowToast(AllianceCupController.UpcomingMessage);
            return;
        }
        var series = await Request(ApiHelper.GetAllianceMatchDayMatches(day));
        if (series == null)
            return;
        var popup = Show(new SeriesMatchesView(series, Game.Manager.ClubId));
        popup.MatchPressed = match => Game.Go(new ToMatchSummary(match.Id));
        popup.ChallengeButton.Pressed = () =>
        {
            popup.ClosePopup();
            Run(() => OpenMatchDay(day));
        };
        popup.LendButton.Pressed = () => Run(() => ChooseBorrower(day, popup));
    }

    async Task OpenMatchDay(int day)
    {
        // Waits until the match day is closed, so that the refresh picks up what has changed in
        // the meantime.
        await Game.OpenPopup(new ToAllianceMatchDay(day)).UntilClosed();
        Refresh();
    }

    async Task ChooseBorrower(int day, SeriesMatchesView popup)
    {
        var answer = await Request(ApiHelper.GetClubsToLendTo(day));
        if (answer == null)
            return;
        // The request may take a while, so the dialog waits until the page is shown.
        await RootView.UntilShown();
        Game.Dialogs.Choose("Select team", answer.Teams, team => Run(() => ChoosePlayer(team, day, popup)));
    }

    async Task ChoosePlayer(NamedId team, int day, SeriesMatchesView popup)
    {
        var answer = await Request(ApiHelper.GetLendableMatchDayPlayers(day, team.Id));
        if (answer == null)
            return;
        await RootView.UntilShown();
        Game.Dialogs.ChoosePlayer(answer.Players, player => Run(() => LendPlayer(player, team, day, popup)));
    }

    async Task LendPlayer(Player player, NamedId team, int day, SeriesMatchesView popup)
    {
        string meaning = $"He'll play for {team} in this series, not for you. You can't call him back.";
        // Nothing has been sent to the server up to here, so declining leaves everything as it
        // was.
        if (!await Game.Dialogs.Confirm($"Lend {player.Name}?", meaning))
            return;
        var answer = await Request(ApiHelper.LendMatchDayPlayer(day, player.Id, team.Id));
        if (answer != null)
            Game.Dialogs.ShowToast(answer);
        // Also runs if lending failed, so that the button follows the state on the server. If this
        // quiet request fails too, the button stays as it is.
        var updatedSeries = await Request(ApiHelper.GetAllianceMatchDayMatches(day), quiet: true);
        if (updatedSeries != null)
            popup.UpdateLendButton(updatedSeries);
    }
}
