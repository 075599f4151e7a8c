namespace Vantrel.Game;

/// <param name="Id">The alliance's ID; 0 for the manager's own. A manager who has none is led to the search for
/// alliances.</param>
[Page(PageNames.Alliance, "Alliance", Icon.ShieldAccount, Feature = Feature.Alliance)]
[InMenu(MenuSection.Friends, 1, "TEAM_ALLIANCE_CLICKED")]
public sealed record ToAlliance(int Id = 0, bool ShowSeriesTab = false) : Route
{
    protected internal override Route Resolve(GameManager game) =>
        Id < 1 && game.Manager.AllianceId == 0
            ? new ToAllianceSearch { DontAddLastPageToStack = DontAddLastPageToStack }
            : this;
}

/// <summary>Shows an alliance, and handles what its founders, its other members and visitors can do there.</summary>
public sealed partial class AllianceController : BaseController<AllianceView, ToAlliance>
{
    AlliancePage data = new();

    protected override void OnStart()
    {
        Wire(View.HelpButton, new ToGameManualCategory(ManualTopic.Alliances));
        View.ChatButton.Pressed = () => Run(OpenChat);
        View.JoinButton.Pressed = () => Run(JoinAlliance);
        View.MatchesLink.Pressed = () => Game.Go(new ToTeamMatches(data.Alliance.Id, IsAlliance: true));
        View.Perks.LogLink.Pressed = () => Show(new PointsLogView("Alliance points", data.LogsData));
        View.Lending.AskLink.Pressed = AskForPlayer;
        View.Settings.AppointButton.Pressed = () => Run(AppointCofounder);
        View.Settings.SaveButton.Pressed = () => Run(SaveSettings);
        View.Settings.SettingsChanged = UpdateLeaveConfirmation;
        Wire(View.CupLink, new ToAllianceCup());
        View.MatchDay.Pressed = () => Run(OpenMatchDay);
        View.MatchDay.CountdownCompleted = Refresh;
        View.Perks.CountdownCompleted = Refresh;
        WireSeries();
        // reloads the page immediately when somebody asks to join, or when the manager has been accepted
        AutoRefresh(Refresh);
        Run(RefreshEveryMinute);
    }

    /// <summary>
    /// Reloads the page every minute, to update the ages of its events and to show what other members have done.
    /// </summary>
    async Task RefreshEveryMinute()
    {
        while (true)
        {
            await Countdown(60);
            Refresh();
        }
    }

    void Refresh() => Load(View, ApiHelper.GetAlliancePage(Args.Id), Show);

    void Show(AlliancePage answer)
    {
        data = answer;
        bool isFounder = data.IsFounderOrCofounder;
        // a manager who is no longer a founder can't save the settings, so don't warn them about unsaved changes
        if (!isFounder)
            LeaveConfirmation = null;
        if (data.Alliance.Id == 0)
        {
            Game.Go(new ToAllianceSearch { DontAddLastPageToStack = true });
            return;
        }
        View.Show(data, Game.Manager.ClubId, ShowMember);
        ShowJoinRequests();
        ShowLoanRequests();
        if (data.IsMemberOfThisAlliance)
            LoadSeries();
        if (isFounder)
            Load(View.Tabs[AllianceView.SettingsTab], ApiHelper.GetAllianceSettings(), settings =>
            {
                View.Settings.Show(settings, data.Alliance.Description);
                UpdateLeaveConfirmation();
            });
    }

    void ShowJoinRequests() =>
        View.Requests.Show(
            data.IsMemberOfThisAlliance ? data.JoinRequests : [],
            data.IsFounderOrCofounder,
            request => Game.Go(new ToTeam(request.TeamId, "alliance_page")),
            (request, isWelcome) => Run(() => AnswerJoinRequest(request, isWelcome))
        );

    void ShowLoanRequests()
    {
        // for a founder, answering join requests is more important
        bool isMainAction = !data.IsFounderOrCofounder || data.JoinRequests.Count == 0;
        View.Lending.AskLink.SetEnabled(data.WhyNotAskForPlayer == "", data.WhyNotAskForPlayer);
        View.Lending.Show(data.LoanRequests, Game.Manager.ClubId, isMainAction, request => Run(() => Lend(request)));
    }

    /// <summary>Asks the manager to confirm before they leave the page with unsaved settings.</summary>
    void UpdateLeaveConfirmation() =>
        LeaveConfirmation = View.Settings.IsSaved ? null : new("Discard your changes?", "You haven't saved them yet.");

    /// <summary>
    /// Sends a request that changes the alliance, and reloads the page even after a refusal, because another member may
    /// have changed something first.
    /// </summary>
    /// <returns>Whether the request was successful.</returns>
    async Task<bool> Send(ApiRequest<ApiResponse> request, string loading = "")
    {
        var answer = await Request(request, loading);
        if (answer != null)
            Game.Dialogs.ShowToast(answer);
        Refresh();
        return answer != null;
    }

    async Task OpenChat()
    {
        await Game.OpenPopup(new ToChat(data.ChatBoxId, "Alliance chat")).UntilClosed();
        Refresh();
    }

    async Task OpenMatchDay()
    {
        await Game.OpenPopup(new ToAllianceMatchDay(data.MatchDay.Id)).UntilClosed();
        Refresh();
    }

    async Task AppointCofounder()
    {
        if (View.Settings.SelectedMember is { } member)
            await Send(ApiHelper.SetCoFounder(member.Id));
    }

    async Task SaveSettings()
    {
        var settings = View.Settings;
        await Send(ApiHelper.UpdateAlliance(settings.JoinPolicy.RegistrationType, settings.Description.Text));
    }

    async Task JoinAlliance()
    {
        Game.Events.Log(data.Alliance.IsOpen ? "ALLIANCE_JOIN_CLICKED" : "ALLIANCE_REQUEST_CLICKED");
        await Send(ApiHelper.SendAllianceJoinRequest(data.Alliance.Id));
    }

    async Task AnswerJoinRequest(AllianceJoinRequest request, bool isWelcome)
    {
        if (!data.IsFounderOrCofounder)
            Game.Dialogs.ShowToast("You are not allowed to accept or reject requests");
        else if (isWelcome)
            await Send(ApiHelper.AcceptAllianceRequest(request.Id));
        else
            await Send(ApiHelper.RejectAllianceRequest(request.Id));
    }

    void ShowMember(AllianceMember member)
    {
        bool isOwn = member.User.TeamId == Game.Manager.ClubId;
        var popup = Show(new AllianceMemberView(member, isOwn));
        Wire(popup.ClubButton, new ToTeam(member.User.TeamId, "alliance_page"));
        popup.RemoveButton.Pressed = () =>
            Run(async () =>
            {
                popup.ClosePopup();
                if (isOwn)
                    await LeaveAlliance(member);
                else
                    await RemoveMember(member);
            });
    }

    /// <param name="ownMember">The manager themselves.</param>
    async Task LeaveAlliance(AllianceMember ownMember)
    {
        string newFounder = ownMember.IsFounder ? " Another member will become the founder." : "";
        string consequences =
            data.AllianceMembersData.Count == 1
                ? "You're the last member, so the alliance will close for good."
                : $"You'll lose your points, and borrowed players will go home.{newFounder} "
                    + "You can come back after seven league matches.";
        bool isConfirmed = await Game.Dialogs.Confirm(
            "Leave the alliance?",
            consequences,
            "Leave",
            "Stay",
            loses: true
        );
        if (!isConfirmed)
            return;
        // don't ask about unsaved settings of an alliance that the manager is leaving
        LeaveConfirmation = null;
        bool hasLeft = await Send(ApiHelper.RemoveAllianceMember(ownMember.Id));
        // replace this page in the history, because the alliance no longer exists if its last member has left
        if (hasLeft)
            Game.Go(new ToAllianceSearch { DontAddLastPageToStack = true });
    }

    async Task RemoveMember(AllianceMember member)
    {
        bool isConfirmed = await Game.Dialogs.Confirm(
            $"Remove {member.User.UserName}?",
            "They'll lose their points, and can't come back for seven league matches.",
            "Remove",
            "Keep",
            loses: true
        );
        if (isConfirmed)
            await Send(ApiHelper.RemoveAllianceMember(member.Id));
    }

    void AskForPlayer()
    {
        var popup = Show(
            new ShortMessageView(
                "Who do you need?",
                "Tell the others",
                Mood.Thinking,
                "He'll stay for seven league matches, and we'll pay his salary."
            )
        );
        PersistDraft(popup.MessageField, "player_request", popup);
        popup.SendButton.Pressed = () => Run(() => SendLoanRequest(popup));
    }

    async Task SendLoanRequest(ShortMessageView popup)
    {
        if (WarnIfEmpty(popup.MessageField, Refusals.NoPlayerWanted))
            return;
        bool isSent = await Send(ApiHelper.RequestLoan(popup.MessageField.Text), loading: "Sending...");
        if (!isSent)
            return;
        popup.MessageField.Text = "";
        popup.ClosePopup();
    }

    async Task Lend(AllianceLoanRequest request)
    {
        if (await Request(ApiHelper.GetLendablePlayers(request.Id)) is not { } lendable || !View.IsVisible)
            return;
        var borrower = data.AllianceMembersData.Find(member => member.User.TeamId == request.TeamId)?.User
            ?? new() { TeamId = request.TeamId, TeamName = request.TeamName };
        var route = new ToLendPlayer(
            Explanation: $"“{request.Message}”\n{lendable.Message}".TrimEnd(),
            Receivers: [borrower],
            GetPlayers: _ => lendable.Players,
            Consequence: "He'll play for {0} for seven league matches. You can't call him back.",
            CreateRequest: (player, _) => ApiHelper.LendPlayerToMember(request.Id, player.Id)
        );
        await Game.OpenPopup(route).UntilClosed();
        Refresh();
    }
}
