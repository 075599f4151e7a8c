namespace Vantrel.Game;

/// <summary>Leads to an alliance.</summary>
/// <param name="Id">The alliance's ID; 0 for the manager's own. A manager who has none is led to the search for alliances.</param>
[Page(PageNames.Alliance, "Alliance", Icon.ShieldAccount, Feature = Feature.Alliance)]
[InMenu(MenuPart.Friends, 1, "TEAM_ALLIANCE_CLICKED")]
public sealed record ToAlliance(int Id = 0, bool ShowSeriesTab = false) : Route
{
    protected internal override Route For(GameManager game) =>
        Id < 1 && game.Manager.AllianceId == 0 ? new ToAllianceSearch { DontAddLastPageToStack = DontAddLastPageToStack } : this;
}

/// <summary>Shows an alliance to members, founders and visitors, and does what each of them can do there.</summary>
public sealed partial class AllianceController : BaseController<AllianceView, ToAlliance>
{
    AlliancePage data = new();

    protected override void Start()
    {
        Wire(View.HelpButton, new ToGameManualCategory(ManualPart.Alliances));
        View.ChatButton.Pressed = () => Run(Talk);
        View.JoinButton.Pressed = () => Run(Join);
        View.MatchesLink.Pressed = () => Game.Go(new ToTeamMatches(data.Alliance.Id, IsAlliance: true));
        View.Perks.LogLink.Pressed = () => Show(new PointsLogView("Alliance points", data.LogsData));
        View.Lending.AskLink.Pressed = AskForPlayer;
        View.Settings.NameButton.Pressed = () => Run(async () =>
        {
            if (View.Settings.Chosen is { } member) await Do(ApiHelper.CoFounderRequest(member.Id));
        });
        View.Settings.SaveButton.Pressed = () => Run(() => Do(ApiHelper.RegistrationType(View.Settings.Door.RegistrationType, View.Settings.Description.Text)));
        View.Settings.Edited = Hold;
        Wire(View.CupLink, new ToAllianceWorldCup());
        View.MatchDay.Pressed = () => Run(async () =>
        {
            await Game.Open(new ToAllianceMatchDay(data.MatchDay.AllianceMatchDayId)).Left();
            Look();
        });
        View.Perks.TimeHasCome = View.MatchDay.TimeHasCome = Look;
        WireSeries();
        // shows at once when somebody asks to join, or when the manager is let in
        FollowOwn(Look);
        Run(GrowOlder);
    }

    /// <summary>Reloads the page every minute, as the events on it get older, and other members do something meanwhile.</summary>
    async Task GrowOlder()
    {
        for (;;)
        {
            await Due(60);
            Look();
        }
    }

    void Look() => Load(View, ApiHelper.AllianceHomePage(Args.Id), Show);

    void Show(AlliancePage answer)
    {
        data = answer;
        bool isFounder = data.IsFounderOrCofounderOfCurrentAlliance;
        // a manager who is no longer a founder can't save the settings, so unsaved changes needn't keep them on the page
        if (!isFounder) Farewell = null;
        if (data.Alliance.Id == 0)
        {
            Game.Go(new ToAllianceSearch { DontAddLastPageToStack = true });
            return;
        }
        int own = Game.Manager.ClubId;
        View.Show(data, own, member => Meet(member));
        View.Requests.Show(
            data.IsMemberOfCurrentAlliance ? data.PendingRegistrationRequests : [], isFounder, request => Game.Go(new ToTeam(request.TeamId, "alliance_page")),
            (request, isWelcome) => Run(() => Decide(request, isWelcome)));
        bool isDoorFree = !isFounder || data.PendingRegistrationRequests.Count == 0;
        View.Lending.AskLink.Offer(data.WhyNotAskForPlayer == "", data.WhyNotAskForPlayer);
        View.Lending.Show(data.PendingDonationRequests, own, main: isDoorFree, request => Run(() => Lend(request)));
        if (data.IsMemberOfCurrentAlliance) LookAtSeries();
        if (isFounder) Load(View.Views[AllianceView.SettingsTab], ApiHelper.AllianceSettingsPage(), settings =>
        {
            View.Settings.Show(settings, data.Alliance.Description);
            Hold();
        });
    }

    /// <summary>Asks the manager to confirm before they leave the page with unsaved settings.</summary>
    void Hold() => Farewell = View.Settings.IsSaved ? null : new("Forget your changes?", "They only count when you save them. Are you sure?");

    /// <summary>Changes something in the alliance, and reloads the page. Also after a refusal, as another member may have been faster.</summary>
    async Task<bool> Do(Address<ResponseDataModel> address, string loading = "")
    {
        var answer = await Request(address, loading);
        if (answer != null) Game.Dialogs.ShowToast(answer);
        Look();
        return answer != null;
    }

    async Task Talk()
    {
        await Game.Open(new ToChat(data.ChatBoxId, "Alliance chat")).Left();
        Look();
    }

    async Task Join()
    {
        Game.Events.Log($"ALLIANCE_{(data.Alliance.IsOpen ? "JOIN" : "REQUEST")}_CLICKED");
        await Do(ApiHelper.SendAllianceJoinRequest(data.Alliance.Id));
    }

    async Task Decide(AllianceUserPendingRequest request, bool isWelcome)
    {
        if (!data.IsFounderOrCofounderOfCurrentAlliance) Game.Dialogs.ShowToast("You are not allowed to accept or reject");
        else await Do(isWelcome ? ApiHelper.AllianceRequestAccept(request.PendingRequestId) : ApiHelper.AllianceRequestReject(request.PendingRequestId));
    }

    void Meet(AllianceUser member)
    {
        bool isOwn = member.User.TeamId == Game.Manager.ClubId;
        var popup = Show(new AllianceMemberView(member, isOwn));
        Wire(popup.ClubButton, new ToTeam(member.User.TeamId, "alliance_page"));
        popup.AwayButton.Pressed = () => Run(async () =>
        {
            popup.Leave();
            var (title, text, yes, no) = isOwn
                ? ("Leave the alliance?",
                    data.AllianceMembersData.Count == 1
                        ? "You are the last one here, so it closes for good."
                        : $"Your points are lost, and borrowed players go home.{(member.IsAFounder ? " Another member leads from then on." : "")} "
                            + "You can come back after seven league matches.", "Leave", "Stay")
                : ($"Send {member.User.UserName} away?", "The points go, too. The door opens again after seven league matches.", "Send away", "Keep");
            if (!await Game.Dialogs.Confirms(title, text, yes, no, loses: true)) return;
            if (isOwn) Farewell = null;
            // the manager can look for another alliance; this one has been closed if they were the last member
            if (await Do(ApiHelper.RemoveUserFromAlliance(member.Id)) && isOwn) Game.Go(new ToAllianceSearch { DontAddLastPageToStack = true });
        });
    }

    void AskForPlayer()
    {
        var popup = Show(new ShortMessageView(
            "Who do you need?", "Tell the others", Mood.Thinking, "He helps us for seven league matches, and we pay his salary."));
        KeepUnsent(popup.Words, "player_request", popup);
        popup.SendButton.Pressed = () => Run(async () =>
        {
            if (IsMissing(popup.Words, Refusals.NoPlayerWanted)) return;
            if (!await Do(ApiHelper.PlayerDonationRequest(popup.Words.Text), loading: "Sending...")) return;
            popup.Words.Text = "";
            popup.Leave();
        });
    }

    async Task Lend(AllianceDonationPendingRequest request)
    {
        if (await Request(ApiHelper.ActionNewPlayerDonation(request.Id)) is not { } able || !View.Shown) return;
        var borrower = data.AllianceMembersData.Find(member => member.User.TeamId == request.TeamId)?.User
            ?? new() { TeamId = request.TeamId, TeamName = request.TeamName };
        await Game.Open(new ToLendPlayer(
            $"“{request.Message}”\n{able.Message}".TrimEnd(), [borrower], _ => able.Players,
            "He plays for {0} for seven league matches, and you can't call him back.",
            (player, _) => ApiHelper.DonateLoanPlayer(request.Id, player.Id))).Left();
        Look();
    }
}
