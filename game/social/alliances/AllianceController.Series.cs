namespace Vantrel.Game;

/// <summary>Leads to the series of the manager's own alliance.</summary>
[Page(PageNames.AllianceSeries, "Alliance series", Icon.Cricket)]
public sealed record ToAllianceSeries : Route
{
    protected internal override Route For(GameManager game) => new ToAlliance(ShowSeriesTab: true) { DontAddLastPageToStack = DontAddLastPageToStack };
}

// the alliance's series: who plays in which squad, which players are borrowed for it, and the knockouts
public sealed partial class AllianceController
{
    AllianceSeriesPage series = new();
    bool wantsAllMatches;

    /// <summary>The ID of the squad whose knockouts are shown; -1 if the server chooses.</summary>
    int squad = -1;
    List<AllianceSquad> squads = [];

    void WireSeries()
    {
        if (Args.ShowSeriesTab) View.Views.Chosen = AllianceView.SeriesTab;
        View.Series.AllMatchesLink.Pressed = () => Run(async () =>
        {
            if (await Request(ApiHelper.GetCompleteMatchesListOfCurrentAllianceSeries()) is not { } all) return;
            wantsAllMatches = true;
            Complete(series, all);
            ShowSeries();
        });
        View.Series.MessageButton.Pressed = TellAll;
        View.Knockouts.Squad.Changed += number =>
        {
            squad = squads[number].Id;
            LookAtKnockouts();
        };
        foreach (var (i, row) in View.Series.Board.Squads.Index()) row.LendButton.Pressed = () => Run(() => LendAce(series.Squads[i]));
    }

    void LookAtSeries()
    {
        Load(View.Views[AllianceView.SeriesTab], ApiHelper.AllianceNewSeriesPage(data.Alliance.Id), answer =>
        {
            series = answer;
            ShowSeries();
        }, complete: async answer =>
        {
            if (wantsAllMatches && answer.ShouldShowAllMatchesButton
                && await Request(ApiHelper.GetCompleteMatchesListOfCurrentAllianceSeries(), quiet: true) is { } all)
                Complete(answer, all);
        });
        LookAtKnockouts();
    }

    static void Complete(AllianceSeriesPage series, AllianceSeriesPage all) => (series.Matches, series.ShouldShowAllMatchesButton) = (all.Matches, false);

    void ShowSeries() => View.Series.Show(
        series, Game.Manager.ClubId, data.IsFounderOrCofounderOfCurrentAlliance, (squad, place) => Run(() => Take(squad, place)),
        team => Game.Go(new ToTeam(team.User.TeamId, "alliance_page")));

    void LookAtKnockouts() => Load(View.Views[AllianceView.KnockoutsTab], ApiHelper.AllianceSeriesKnockoutMatches(data.Alliance.Id, squad), tree =>
    {
        // some servers only list the squads in their first response, and don't say which one is shown
        if (tree.SquadsDataForDropdown.Count == 0) (tree.SquadsDataForDropdown, tree.ShowDropdownPopOver) = (squads, squads.Count > 1);
        if (tree.ShownSquadId == 0) tree.ShownSquadId = squad;
        View.Knockouts.Show(tree, Game.Manager.ClubId, match => Game.Go(new ToMatch(match)));
        squads = tree.SquadsDataForDropdown;
    });

    async Task Take(int number, int place)
    {
        var squad = series.Squads[number];
        if (squad.CanJoinSquad && number == series.Squads.Length - 1 && series.ShowFadedColorOfSquad3)
        {
            Game.Dialogs.ShowToast(Refusals.ThirdSquadIsClosed);
            return;
        }
        // if the manager can't join, the server says why
        if (squad.CanJoinSquad
            && !await Game.Dialogs.Confirms("Join Squad", $"Are you sure you want to join {squad.Name}, {SquadBoard.PitchOf(place)} pitch?")) return;
        await Do(ApiHelper.JoinSquadOfAllianceSeries(number + 1, place + 1));
    }

    void TellAll()
    {
        var popup = Show(new ShortMessageView("News for everybody", "What is it?", Mood.Happy));
        KeepUnsent(popup.Words, "alliance_news", popup);
        popup.SendButton.Pressed = () => Run(async () =>
        {
            if (IsMissing(popup.Words, Refusals.NothingWritten)) return;
            string mark = ApiHelper.MarkMessage(series.ChatBoxId, Game.Clock.GetUtcNow());
            var news = ApiHelper.SubmitChatBoxMessage(series.ChatBoxId, popup.Words.Text, series.StartingMessageId, "", mark, isNews: true);
            if (await Request(news, loading: "Sending...") == null) return;
            popup.Words.Text = "";
            popup.Leave();
            Game.Dialogs.ShowToast("Everybody reads it in the chat.");
            Look();
        });
    }

    async Task LendAce(AllianceSquad squad)
    {
        if (await Request(ApiHelper.GetPlayersListForDonationInAllianceSeries()) is not { } able || !View.Shown) return;
        await Game.Open(new ToLendPlayer(
            $"You can lend {ClubRules.MostAces} players for a series, one to a club. They still play for you in your league.",
            squad.ReceivableTeams.ConvertAll(team => new User { TeamId = team.Id, TeamName = team.Name, ClubLogoUrl = team.ClubLogoUrl }),
            club => able.DonatablePlayers.FindAll(
                player => able.Wanted.Exists(wanted => wanted.TeamId == club.TeamId && wanted.PlayerIds.Contains(player.Id))),
            "He plays for {0} in this series, and goes on playing for you in your league. You can't call him back.",
            (player, club) => ApiHelper.DonatePlayerToTheSquadTeamOfAllianceSeries(player.Id, club.TeamId))).Left();
        Look();
    }
}
