namespace Vantrel.Game;

/// <summary>Leads to the series of the manager's own alliance.</summary>
[Page(PageNames.AllianceSeries, "Alliance series", Icon.Cricket)]
public sealed record ToAllianceSeries : Route
{
    protected internal override Route Resolve(GameManager game) =>
        new ToAlliance(ShowSeriesTab: true) { DontAddLastPageToStack = DontAddLastPageToStack };
}

/// <summary>
/// Handles the alliance's series: who plays in which squad, which players are borrowed for it, and the knockouts.
/// </summary>
public sealed partial class AllianceController
{
    AllianceSeriesPage series = new();
    bool wantsAllMatches;

    /// <summary>The ID of the squad whose knockouts are shown; -1 if the server chooses.</summary>
    int knockoutSquadId = -1;
    List<AllianceSquad> squads = [];

    void WireSeries()
    {
        if (Args.ShowSeriesTab)
            View.Tabs.SelectedIndex = AllianceView.SeriesTab;
        View.Series.AllMatchesLink.Pressed = () =>
            Run(async () =>
            {
                if (await Request(ApiHelper.GetAllianceSeriesMatches()) is not { } all)
                    return;
                wantsAllMatches = true;
                ShowAllMatches(series, all);
                ShowSeries();
            });
        View.Series.MessageButton.Pressed = MessageAllMembers;
        View.Knockouts.SquadPicker.Changed += number =>
        {
            knockoutSquadId = squads[number].Id;
            LoadKnockouts();
        };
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
            complete: async answer =>
            {
                if (
                    wantsAllMatches
                    && answer.ShouldShowAllMatchesButton
                    && await Request(ApiHelper.GetAllianceSeriesMatches(), quiet: true) is { } all
                )
                    ShowAllMatches(answer, all);
            }
        );
        LoadKnockouts();
    }

    static void ShowAllMatches(AllianceSeriesPage series, AllianceSeriesPage all)
    {
        series.Matches = all.Matches;
        series.ShouldShowAllMatchesButton = false;
    }

    void ShowSeries() =>
        View.Series.Show(
            series,
            Game.Manager.ClubId,
            data.IsFounderOrCofounder,
            (squad, place) => Run(() => JoinSquad(squad, place)),
            team => Game.Go(new ToTeam(team.User.TeamId, "alliance_page"))
        );

    void LoadKnockouts() =>
        Load(
            View.Tabs[AllianceView.KnockoutsTab],
            ApiHelper.GetAllianceSeriesKnockouts(data.Alliance.Id, knockoutSquadId),
            tree =>
            {
                // some servers only list the squads in their first response, and don't say which one is shown
                if (tree.SquadsDataForDropdown.Count == 0)
                {
                    tree.SquadsDataForDropdown = squads;
                    tree.ShowDropdownPopOver = squads.Count > 1;
                }
                if (tree.ShownSquadId == 0)
                    tree.ShownSquadId = knockoutSquadId;
                View.Knockouts.Show(tree, Game.Manager.ClubId, match => Game.Go(new ToMatch(match)));
                squads = tree.SquadsDataForDropdown;
            }
        );

    async Task JoinSquad(int number, int place)
    {
        var squad = series.Squads[number];
        if (squad.CanJoinSquad && number == series.Squads.Length - 1 && series.IsThirdSquadClosed)
        {
            Game.Dialogs.ShowToast(Refusals.ThirdSquadIsClosed);
            return;
        }
        // skip the confirmation if the manager can't join, because the server then refuses the request and says why
        if (
            squad.CanJoinSquad
            && !await Game.Dialogs.Confirm(
                "Join squad",
                $"Are you sure you want to join {squad.Name} ({SquadsPanel.PitchNameOf(place)} pitch)?"
            )
        )
            return;
        await Send(ApiHelper.JoinSquadOfAllianceSeries(number + 1, place + 1));
    }

    void MessageAllMembers()
    {
        var popup = Show(new ShortMessageView("News for everybody", "What's new?", Mood.Happy));
        PersistDraft(popup.MessageField, "alliance_news", popup);
        popup.SendButton.Pressed = () =>
            Run(async () =>
            {
                if (WarnIfEmpty(popup.MessageField, Refusals.TextMissing))
                    return;
                string mark = ApiHelper.CreateMessageId(series.ChatBoxId, Game.Clock.GetUtcNow());
                var news = ApiHelper.SendChatMessage(
                    series.ChatBoxId,
                    popup.MessageField.Text,
                    series.StartingMessageId,
                    "",
                    mark,
                    isNews: true
                );
                if (await Request(news, loading: "Sending...") == null)
                    return;
                popup.MessageField.Text = "";
                popup.ClosePopup();
                Game.Dialogs.ShowToast("Your message is in the alliance chat.");
                Refresh();
            });
    }

    async Task LendForSeries(AllianceSquad squad)
    {
        if (await Request(ApiHelper.GetLendableSeriesPlayers()) is not { } lendable || !View.IsVisible)
            return;
        await Game.OpenPopup(
                new ToLendPlayer(
                    $"You can lend {ClubRules.MaxLentPlayers} players for a series, one per club. They still play for you in your league.",
                    squad.LoanReceivers.ConvertAll(team => new User
                    {
                        TeamId = team.Id,
                        TeamName = team.Name,
                        ClubLogoUrl = team.ClubLogoUrl,
                    }),
                    club =>
                        lendable.LendablePlayers.FindAll(player =>
                            lendable.Wanted.Exists(wanted =>
                                wanted.TeamId == club.TeamId && wanted.PlayerIds.Contains(player.Id)
                            )
                        ),
                    "He'll play for {0} in this series, and you can still use him in your league. You can't call him back.",
                    (player, club) => ApiHelper.LendSeriesPlayer(player.Id, club.TeamId)
                )
            )
            .UntilClosed();
        Refresh();
    }
}
