namespace Vantrel.Game;

/// <param name="Id">The ID of the tournament. 0 or less for the Challenger Cup and its champions.</param>
/// <param name="ShowRewardsClaimedToast">Whether the manager has just collected the rewards in a celebration.</param>
/// <param name="ShowLastEight">Whether to open the bracket of the Challenger Cup, which begins with the
/// quarter-finals.</param>
/// <param name="ShowChampions">Whether to open the champions of the Challenger Cup.</param>
[Page(PageNames.Tournament, "Tournament", Icon.Tournament, Tab = Tab.Tournament)]
public sealed record ToTournament(
    int Id = -1,
    bool ShowRewardsClaimedToast = false,
    bool ShowLastEight = false,
    bool ShowChampions = false
) : Route;

/// <summary>
/// Shows a tournament with its knockout matches and its rules, and lets the manager join it and invite others.
/// </summary>
public sealed class TournamentController : TournamentControllerBase<TournamentView, ToTournament>
{
    /// <summary>Despite its name, the event is logged for all tournaments.</summary>
    const string VisitEvent = "VISITED_CHALLENGER_CUP";

    const string InviteEvent = "FRENEMIES_INVITE_AT_CHALL_CUP_CLICKED";

    ChatLink chat = null!;
    InvitationsView? invitations;
    CupTree tree = new();

    /// <summary>The manager's matches in the Challenger Cup.</summary>
    TournamentMatchesData ownMatches = new();

    int Id => Args.Id;

    bool IsChallengerCup => Id <= 0;

    /// <summary>Omits the toast about the rewards, so that it isn't shown again.</summary>
    public override Route ReturnRoute => Args with { ShowRewardsClaimedToast = false };

    protected override void OnStart()
    {
        Game.Events.LogSalesEvent(VisitEvent);
        chat = new(this, View.About.ChatButton, ShowUnreadMessages);
        View.ShowTabs(
            knockout: !IsChallengerCup || Args.ShowLastEight,
            group: IsChallengerCup,
            champions: IsChallengerCup
        );
        View.Match.Active = !IsChallengerCup;
        if (IsChallengerCup)
            View.Tabs.SelectedIndex = GetFirstTab();
        else
        {
            View.Tree.Prizes.Pressed = () => Run(ShowPrizes);
            View.About.RewardsButton.Pressed = () => Run(ShowPrizes);
        }
        base.OnStart();
        if (Args.ShowRewardsClaimedToast)
            Game.Dialogs.ShowToast("Rewards claimed!");
    }

    void ShowUnreadMessages(int count)
    {
        View.About.ChatButton.Text = count == 0 ? "Chat" : $"Chat · {count} new";
        View.Tabs.ShowNews(TournamentView.AboutTab, count);
    }

    /// <summary>Returns the tab of the Challenger Cup that the manager wants to see.</summary>
    int GetFirstTab()
    {
        if (Args.ShowChampions)
            return TournamentView.ChampionsTab;
        return Args.ShowLastEight ? TournamentView.KnockoutTab : TournamentView.AboutTab;
    }

    protected override void Refresh()
    {
        if (IsChallengerCup)
        {
            Load(View, ApiHelper.GetTournament(Id), ShowChallengerCup);
            Load(View.Tabs[TournamentView.KnockoutTab], ApiHelper.GetTournamentFinals(Id), ShowLastEight);
            Load(View.Tabs[TournamentView.MatchesTab], ApiHelper.GetTournamentMatches(Id), ShowOwnMatches);
            Load(View.Tabs[TournamentView.ChampionsTab], ApiHelper.GetTournamentWinners(), View.Champions.Show);
        }
        else
        {
            Load(View, ApiHelper.GetTournamentFinals(Id), Show);
            Load(View.Tabs[TournamentView.AboutTab], ApiHelper.GetTournament(Id), ShowAbout);
        }
    }

    void ShowChallengerCup(TournamentOverviewData overview)
    {
        View.Title = "Challenger Cup";
        View.Subtitle = "The cup for all divisions";
        View.About.Show(overview, "Challenger Cup", CupStyle.Challenger);
        View.About.RegisterButton.Pressed = () => Run(OfferNextCup);
        View.ShowTabs(knockout: overview.ShowFinalsTab, group: true, champions: true);
        // there is no bracket once the next cup has been drawn, so leave the tab
        if (!overview.ShowFinalsTab && View.Tabs.SelectedIndex == TournamentView.KnockoutTab)
            View.Tabs.Select(TournamentView.AboutTab);
    }

    void ShowLastEight(CupTree lastEight)
    {
        tree = lastEight;
        View.Tree.Show(tree, OwnTeamId);
        SubscribeToMatches();
    }

    void ShowOwnMatches(TournamentMatchesData matches)
    {
        ownMatches = matches;
        View.Group.Show(ownMatches, OwnTeamId);
        SubscribeToMatches();
    }

    /// <summary>
    /// Offers the next cup in a popup, as the page of the Challenger Cup may still show the current one.
    /// </summary>
    async Task OfferNextCup()
    {
        if (await Request(ApiHelper.GetChallengerCup()) is not { } cup)
            return;
        await Game.OpenPopup(new ToChallengerCupPopup(cup.NextCup)).UntilClosed();
        Refresh();
    }

    void Show(CupTree newTree)
    {
        tree = newTree;
        View.Show(tree, OwnTeamId);
        chat.SetChat(tree.ChatBoxId, tree.UnreadMessages, () => new ToChat(tree.ChatBoxId, tree.TournamentName));
        WireMatchPanel();
        SubscribeToMatches();

        bool isAwaitingDraw = TournamentView.IsAwaitingDraw(tree);
        // nobody can join after the draw
        if (!isAwaitingDraw)
            invitations?.ClosePopup();
        if (isAwaitingDraw && Game.SeenHints.Has(TournamentLessons.First.Key))
            Game.Assistant.Advise(TournamentLessons.WaitingForDraw, () => Game.Go(new ToHome()));
    }

    void WireMatchPanel()
    {
        View.Match.CountdownCompleted = Refresh;
        Wire(View.Match.InviteButton, () => Run(Invite), InviteEvent);
        if (tree.NextMatch.Id > 0)
            WireMatch(View.Match, tree.NextMatch);
        else
            View.Match.Button.Pressed = OpenNextStep;
    }

    /// <summary>Opens what the manager can do while they have no match.</summary>
    void OpenNextStep()
    {
        if (tree.TournamentCard.CanRegister)
            ShowDetails(tree.TournamentCard, View.Match.TimeLeft, []);
        else if (TournamentView.IsAwaitingDraw(tree))
            Run(ShowTeam);
        else
            Game.Go(new ToTournaments());
    }

    /// <summary>
    /// Keeps the scores of all live matches up to date, both in the bracket and among the manager's own matches.
    /// </summary>
    void SubscribeToMatches()
    {
        var liveTies = tree.Ties.Where(tie => tie.Status == MatchStatus.Live).ToDictionary(tie => tie.MatchId);
        var unfinishedMatches = ownMatches.KnockoutMatches.Where(match => !match.IsMatchEnded()).ToList();
        if (liveTies.Count == 0 && unfinishedMatches.Count == 0)
            return;
        var matches = unfinishedMatches.Concat(liveTies.Values.Select(tie => tie.Match));
        SubscribeToScores(matches, ShowScore, Refresh);

        void ShowScore(Match match)
        {
            // the group panel, which also lists the manager's knockout matches, has been loaded separately from the
            // bracket: each has its own copy of a match
            if (unfinishedMatches.Contains(match))
            {
                View.Group.Show(ownMatches, OwnTeamId);
                return;
            }
            liveTies[match.Id].UpdateScores(match);
            View.Tree.Show(tree, OwnTeamId);
            if (match.Involves(OwnTeamId))
                View.Match.ShowScore(match, OwnTeamId);
        }
    }

    async Task ShowTeam()
    {
        if (await Request(ApiHelper.GetTournamentPlayers(Id), loading: "Loading..") is not { } team)
            return;
        var popup = new PlayerListPopup("My team", "Nobody can play right now.");
        popup.Show(team.Players);
        Show(popup);
    }

    /// <summary>Shows the prizes, and what the manager's players have gained so far.</summary>
    async Task ShowPrizes()
    {
        if (await Request(ApiHelper.GetTournament(Id)) is not { } overview)
            return;
        var popup = new TournamentPrizesView();
        popup.Show(tree.TournamentCard, overview.Gains);
        Show(popup);
    }

    void ShowAbout(TournamentOverviewData overview)
    {
        var about = View.About;
        about.Show(overview, tree.TournamentName, CupStyle.Of(tree.TournamentCard));
        // older servers send the chat's ID only in the overview, not with the bracket
        if (tree.ChatBoxId == TournamentInfoPanel.NoChat)
            chat.SetChat(overview.ChatBoxId, 0, () => new ToChat(overview.ChatBoxId, tree.TournamentName));
        about.RegisterButton.Pressed = () => ShowDetails(tree.TournamentCard, View.Match.TimeLeft, []);
        Wire(about.InviteButton, () => Run(Invite), InviteEvent);
        // the Glintcoins are for the manager who has sent the invitation
        Wire(about.GiveGlintcoinsButton, () => Run(ChooseInviter), "Clicked_on_GiveCredits_Button");
    }

    /// <summary>Lists managers in a popup, in which they can be invited to the tournament.</summary>
    async Task Invite()
    {
        if (await Request(ApiHelper.GetTournamentInvitees(Id, 0), loading: "Loading...") is not { } firstPage)
            return;
        var popup = new InvitationsView { MissingFriendsNote = firstPage.MissingFriendsNote };
        invitations = popup;
        int offset = 0;
        AddManagers(firstPage);
        popup.MoreButton.Pressed = () => Run(LoadMore);
        await Show(popup).UntilClosed();
        // refresh, as invited managers may have joined
        Refresh();

        async Task LoadMore()
        {
            var nextPage = await Request(ApiHelper.GetTournamentInvitees(Id, offset));
            // the popup may have been closed before the response arrived
            if (nextPage != null && !popup.IsDestroyed)
                AddManagers(nextPage);
        }

        void AddManagers(TournamentInvitationsData page)
        {
            popup.AddManagers(page.Invitees, page.HasMore, (manager, row) => Run(() => SendInvitation(manager, row)));
            offset = page.NextOffset;
        }
    }

    async Task SendInvitation(User manager, InvitationRow row)
    {
        Game.Events.Log("FRENEMIES_INVITE_AT_DROP_DOWN_CLICKED");
        var request = ApiHelper.InviteToTournament(Id, manager.Id, "from_tournament_page");
        if (await Request(request) is { } answer)
            row.ShowInvited(answer.Message ?? "");
    }

    /// <summary>Asks who has invited the manager, so that the inviter can be rewarded.</summary>
    async Task ChooseInviter()
    {
        if (await Request(ApiHelper.GetTournamentInviters(Id), loading: "Loading...") is not { } data)
            return;
        Game.Dialogs.Choose("Who invited you?", data.Inviters, inviter => Run(() => RewardInviter(inviter)));
    }

    async Task RewardInviter(User inviter)
    {
        string question = $"You have registered as {inviter.UserName}'s invitee.";
        bool isConfirmed = await Game.Dialogs.Confirm("Confirm", question, "Confirm", "Cancel");
        if (!isConfirmed)
            return;
        if (await Request(ApiHelper.RewardInviter(Id, inviter.Id), loading: "Processing...") is not { } answer)
            return;
        Game.Dialogs.ShowToast(answer);
        Refresh();
    }
}
