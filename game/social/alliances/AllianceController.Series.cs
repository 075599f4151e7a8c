/*
 * Redirects to the series tab of the alliance page, and runs that tab and the knockouts tab.
 * WireSeries connects the buttons once, and LoadSeries then fetches both tabs in separate
 * requests, for which the alliance in data must be known. The handlers read the series and squads
 * fields when they are pressed, so they work on the latest answer after a reload. Joining a squad,
 * sending news and lending players each go to the server first.
 */
namespace Vantrel.Game;

/// <summary>Leads to the series of the manager's own alliance.</summary>
[Page(PageNames.AllianceSeries, "Alliance series", Icon.Cricket)]
public sealed record ToAllianceSeries : Route
{
    /// <summary>
    /// Copies DontAddLastPageToStack, as the new route would otherwise lose what the caller had set
    /// on this one.
    /// </summary>
    protected internal override Route Resolve(GameManager game) =>
        new ToAlliance(ShowSeriesTab: true) { DontAddLastPageToStack = DontAddLastPageToStack };
}

/// <summary>
/// Handles the alliance's series: who plays in which squad, which players are borrowed for it, and the knockouts.
/// </summary>
public sealed partial class AllianceController
{
    /// <summary>
    /// Replaced by each loaded answer, but changed in place when the manager asks for all matches.
    /// </summary>
    AllianceSeriesPage series = new();

    /// <summary>Whether the manager has asked for all matches, not just the latest ones.</summary>
    bool wantsAllMatches;

    /// <summary>The ID of the squad whose knockouts are shown; -1 if the server chooses.</summary>
    int knockoutSquadId = -1;
    /// <summary>
    /// The squads of the last knockouts answer. The picker's index is looked up here, so the order
    /// must match what the picker shows.
    /// </summary>
    List<AllianceSquad> squads = [];

    void WireSeries()
    {
        if (Args.ShowSeriesTab)
            View.Tabs.SelectedIndex = AllianceView.SeriesTab;
        View.Series.AllMatchesLink.Pressed = () => Run(ShowAllMatches);
        View.Series.MessageButton.Pressed = MessageAllMembers;
        View.Knockouts.SquadPicker.Changed += index =>
        {
            knockoutSquadId = squads[index].Id;
            LoadKnockouts();
        };
        // The rows are wired once by position; the squad is looked up only on a press, so a reload
        // needs no new wiring.
        foreach (var (i, row) in View.Series.Squads.Rows.Index())
            row.LendButton.Pressed = () => Run(() => LendForSeries(series.Squads[i]));
    }

    void LoadSeries()
    {
        Load(
            View.Tabs[AllianceView.SeriesTab],
            ApiHelper.GetAllianceSeriesPage(data.Alliance.Id),
            answer =>
            {
                series = answer;
                ShowSeries();
            },
            complete: CompleteMatches
        );
        LoadKnockouts();
    }

    async Task ShowAllMatches()
    {
        if (await Request(ApiHelper.GetAllianceSeriesMatches()) is not { } answer)
            return;
        // Set only after an answer has come, so a failed request leaves the link and later reloads
        // as they were.
        wantsAllMatches = true;
        SetAllMatches(series, answer);
        ShowSeries();
    }

    /// <summary>Adds the matches that the series' page lacks, if the manager has asked for them before.</summary>
    async Task CompleteMatches(AllianceSeriesPage newSeries)
    {
        // A reload brings a page with only the latest matches again, so they are completed here
        // unless the page reports that none are missing.
        if (!wantsAllMatches || !newSeries.ShouldShowAllMatchesButton)
            return;
        // If this fails, the page keeps its shorter list and its button, and the manager can ask
        // again.
        if (await Request(ApiHelper.GetAllianceSeriesMatches(), quiet: true) is { } answer)
            SetAllMatches(newSeries, answer);
    }

    static void SetAllMatches(AllianceSeriesPage series, AllianceSeriesPage answer)
    {
        series.Matches = answer.Matches;
        series.ShouldShowAllMatchesButton = false;
    }

    void ShowSeries() =>
        View.Series.Show(
            series,
            Game.Manager.ClubId,
            data.IsFounderOrCofounder,
            (squadIndex, placeIndex) => Run(() => JoinSquad(squadIndex, placeIndex)),
            team => Game.Go(new ToTeam(team.User.TeamId, "alliance_page"))
        );

    void LoadKnockouts()
    {
        var request = ApiHelper.GetAllianceSeriesKnockouts(data.Alliance.Id, knockoutSquadId);
        Load(View.Tabs[AllianceView.KnockoutsTab], request, ShowKnockouts);
    }

    /// <summary>
    /// Fills the gaps in the answer before showing it, then remembers its squads for the next one.
    /// For example, if an answer lists no squads and two are remembered, both are used and the
    /// dropdown is shown; with one remembered, it isn't.
    /// </summary>
    void ShowKnockouts(AllianceSeriesKnockoutData tree)
    {
        // some servers only list the squads in their first response, and don't say which one is shown
        if (tree.SquadsDataForDropdown.Count == 0)
        {
            tree.SquadsDataForDropdown = squads;
            tree.ShowDropdownPopOver = squads.Count > 1;
        }
        if (tree.ShownSquadId == 0)
            tree.ShownSquadId = knockoutSquadId;
        View.Knockouts.Show(tree, Game.Manager.ClubId, matchId => Game.Go(new ToMatch(matchId)));
        squads = tree.SquadsDataForDropdown;
    }

    async Task JoinSquad(int squadIndex, int placeIndex)
    {
        var squad = series.Squads[squadIndex];
        // if the manager can't join, the server refuses the request and says why
        bool canSend = !squad.CanJoinSquad || await ConfirmJoining(squad, squadIndex, placeIndex);
        // Indexes count from 0 here but from 1 on the server: squad index 0 and place index 2 are
        // sent as 1 and 3.
        if (canSend)
            await Send(ApiHelper.JoinSquadOfAllianceSeries(squadIndex + 1, placeIndex + 1));
    }

    async Task<bool> ConfirmJoining(AllianceSquad squad, int squadIndex, int placeIndex)
    {
        // The last squad counts as the third: with three squads, that is index 2.
        bool isThirdSquad = squadIndex == series.Squads.Length - 1;
        if (isThirdSquad && series.IsThirdSquadClosed)
        {
            Game.Dialogs.ShowToast(Refusals.ThirdSquadIsClosed);
            return false;
        }
        string pitch = SquadsPanel.PitchNameOf(placeIndex);
        return await Game.Dialogs.Confirm("Join squad", $"Are you sure you want to join {squad.Name} ({pitch} pitch)?");
    }

    void MessageAllMembers()
    {
        var popup = Show(new ShortMessageView("News for everybody", "What's new?", Mood.Happy));
        PersistDraft(popup.MessageField, "alliance_news", popup);
        popup.SendButton.Pressed = () => Run(() => SendNews(popup));
    }

    /// <summary>
    /// Without an answer the popup stays open with its text, so that the manager can try again.
    /// </summary>
    async Task SendNews(ShortMessageView popup)
    {
        if (WarnIfEmpty(popup.MessageField, Refusals.TextMissing))
            return;
        var request = ApiHelper.SendChatMessage(
            series.ChatBoxId,
            popup.MessageField.Text,
            series.StartingMessageId,
            "",
            ApiHelper.CreateMessageId(series.ChatBoxId, Game.Clock.GetUtcNow()),
            isNews: true
        );
        var answer = await Request(request, loading: "Sending...");
        if (answer == null)
            return;
        popup.MessageField.Text = "";
        popup.ClosePopup();
        Game.Dialogs.ShowToast("Your message is in the alliance chat.");
        Refresh();
    }

    /// <summary>
    /// Fetches the lendable players before the popup opens, and gives up if the page is no longer
    /// visible by then. The alliance is refreshed once the popup closes, whether or not a player
    /// was lent.
    /// </summary>
    async Task LendForSeries(AllianceSquad squad)
    {
        if (await Request(ApiHelper.GetLendableSeriesPlayers()) is not { } lendable || !View.IsVisible)
            return;
        // TeamId must be filled in, as both the choice of players and the request to lend depend
        // on it.
        var receivers = squad.LoanReceivers.ConvertAll(team => new User
        {
            TeamId = team.Id,
            TeamName = team.Name,
            ClubLogoUrl = team.ClubLogoUrl,
        });
        var route = new ToLendPlayer(
            Explanation: $"You can lend {ClubRules.MaxLentPlayers} players for a series, one per club. They still play for you in your league.",
            Receivers: receivers,
            GetPlayers: GetWantedPlayers,
            Consequence: "He'll play for {0} in this series, and you can still use him in your league. You can't call him back.",
            CreateRequest: (player, club) => ApiHelper.LendSeriesPlayer(player.Id, club.TeamId)
        );
        await Game.OpenPopup(route).UntilClosed();
        Refresh();

        // Keeps the lendable players that this club wants. If it wants players 3 and 5, and 3 and
        // 4 can be lent, only 3 is offered; a club without an entry gets an empty list.
        List<Player> GetWantedPlayers(User club)
        {
            var wantedIds = lendable
                .Wanted.Where(wanted => wanted.TeamId == club.TeamId)
                .SelectMany(wanted => wanted.PlayerIds);
            return lendable.LendablePlayers.FindAll(player => wantedIds.Contains(player.Id));
        }
    }
}
