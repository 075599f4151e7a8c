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
    const int Knockout = 0;
    const int Matches = 1;
    const int About = 2;
    const int Champions = 3;
    const string Invited = "FRENEMIES_INVITE_AT_CHALL_CUP_CLICKED";

    ChatLink chat = null!;
    InvitationsView? invitations;
    CupTree tree = new();
    TournamentMatchesData played = new();

    int Id => Args.Id;

    bool IsChallengerCup => Id <= 0;

    /// <summary>Omits the toast about the rewards, so that it isn't shown again.</summary>
    public override Route ReturnRoute => Args with { ShowRewardsClaimedToast = false };

    protected override void OnStart()
    {
        Game.Events.LogPurchase("VISITED_CHALLENGER_CUP");
        chat = new(this, View.About.ChatButton, messages =>
        {
            View.About.ChatButton.Text = messages == 0 ? "Chat" : $"Chat · {messages} new";
            View.Tabs.ShowNews(About, messages);
        });
        View.ShowTabs(
            knockout: !IsChallengerCup || Args.ShowLastEight,
            group: IsChallengerCup,
            champions: IsChallengerCup
        );
        View.Match.Active = !IsChallengerCup;
        if (IsChallengerCup)
            View.Tabs.SelectedIndex =
                Args.ShowChampions ? Champions
                : Args.ShowLastEight ? Knockout
                : About;
        else
            View.Tree.Prizes.Pressed = View.About.RewardsButton.Pressed = () => Run(ShowPrizes);
        base.OnStart();
        if (Args.ShowRewardsClaimedToast)
            Game.Dialogs.ShowToast("Rewards claimed!");
    }

    protected override void Refresh()
    {
        if (IsChallengerCup)
        {
            Load(View, ApiHelper.GetTournament(Id), overview =>
            {
                View.Title = "Challenger Cup";
                View.Subtitle = "The cup for all divisions";
                View.About.Show(overview, "Challenger Cup", CupStyle.Challenger);
                View.About.RegisterButton.Pressed = () => Run(OfferNextCup);
                View.ShowTabs(knockout: overview.ShowFinalsTab, group: true, champions: true);
                // there is no bracket once the next cup has been drawn, so leave the tab
                if (!overview.ShowFinalsTab && View.Tabs.SelectedIndex == Knockout)
                    View.Tabs.Select(About);
            });
            Load(View.Tabs[Knockout], ApiHelper.GetTournamentFinals(Id), lastEight =>
            {
                View.Tree.Show(tree = lastEight, OwnTeamId);
                SubscribeToMatches();
            });
            Load(View.Tabs[Matches], ApiHelper.GetTournamentMatches(Id), matches =>
            {
                View.Group.Show(played = matches, OwnTeamId);
                SubscribeToMatches();
            });
            Load(View.Tabs[Champions], ApiHelper.GetTournamentWinners(), View.Champions.Show);
            return;
        }
        Load(View, ApiHelper.GetTournamentFinals(Id), Show);
        Load(View.Tabs[About], ApiHelper.GetTournament(Id), ShowAbout);
    }

    /// <summary>
    /// Offers the next cup in a popup, as the page of the Challenger Cup may still show the current one.
    /// </summary>
    async Task OfferNextCup()
    {
        if (await Request(ApiHelper.GetChallengerCup()) is not { NextCup: var next })
            return;
        await Game.OpenPopup(new ToChallengerCupPopup(next)).UntilClosed();
        Refresh();
    }

    void Show(CupTree structure)
    {
        tree = structure;
        View.Show(tree, OwnTeamId);
        chat.SetChat(tree.ChatBoxId, tree.UnreadMessages, () => new ToChat(tree.ChatBoxId, tree.TournamentName));
        var match = tree.NextMatch;
        View.Match.CountdownCompleted = Refresh;
        Wire(View.Match.InviteButton, () => Run(Invite), Invited);
        // nobody can join after the draw
        if (!View.Match.InviteButton.Active)
            invitations?.ClosePopup();
        if (match.Id > 0)
            WireMatch(View.Match, match);
        else
            View.Match.Button.Pressed = () =>
            {
                if (tree.TournamentCard.CanRegister)
                    ShowDetails(tree.TournamentCard, View.Match.TimeLeft, []);
                else if (tree is { TournamentStageNumber: 1, UserStageNumber: 1 })
                    Run(ShowTeam);
                else
                    Game.Go(new ToTournaments());
            };
        SubscribeToMatches();
        if (tree is { TournamentStageNumber: 1, UserStageNumber: 1 } && Game.SeenHints.Has(TournamentLessons.First.Key))
            Game.Assistant.Advise(TournamentLessons.Drawn, () => Game.Go(new ToHome()));
    }

    /// <summary>
    /// Keeps the scores of all live matches up to date, both in the bracket and among the manager's own matches.
    /// </summary>
    void SubscribeToMatches()
    {
        var ties = tree.Ties.Where(tie => tie.Status == MatchStatus.Live).ToDictionary(tie => tie.MatchId);
        var own = played.KnockoutMatches.Where(match => !match.IsMatchEnded()).ToList();
        if (ties.Count + own.Count == 0)
            return;
        SubscribeToScores(
            own.Concat(ties.Values.Select(tie => tie.Match)),
            match =>
            {
                if (own.Contains(match))
                {
                    View.Group.Show(played, OwnTeamId);
                    return;
                }
                ties[match.Id].UpdateScores(match);
                View.Tree.Show(tree, OwnTeamId);
                if (match.Involves(OwnTeamId))
                    View.Match.ShowScore(match, OwnTeamId);
            },
            Refresh
        );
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
        if (await Request(ApiHelper.GetTournament(Id)) is not { Gains: var gains })
            return;
        var popup = new TournamentPrizesView();
        popup.Show(tree.TournamentCard, gains);
        Show(popup);
    }

    void ShowAbout(TournamentOverviewData overview)
    {
        var about = View.About;
        about.Show(overview, tree.TournamentName, CupStyle.Of(tree.TournamentCard));
        // older servers send the chat's ID only in the overview, not with the bracket
        if (tree.ChatBoxId == -1)
            chat.SetChat(overview.ChatBoxId, 0, () => new ToChat(overview.ChatBoxId, tree.TournamentName));
        about.RegisterButton.Pressed = () => ShowDetails(tree.TournamentCard, View.Match.TimeLeft, []);
        Wire(about.InviteButton, () => Run(Invite), Invited);
        Wire(about.GiveGlintcoinsButton, () => Run(RewardInviter), "Clicked_on_GiveCredits_Button");
    }

    async Task Invite()
    {
        if (await Request(ApiHelper.GetTournamentInvitees(Id, 0), loading: "Loading...") is not { } first)
            return;
        var popup = invitations = new() { MissingFriendsNote = first.MissingFriendsNote };
        int offset = Add(first);
        popup.MoreButton.Pressed = () =>
            Run(async () =>
            {
                // the popup may have been closed before the response arrived
                if (await Request(ApiHelper.GetTournamentInvitees(Id, offset)) is { } more && !popup.IsDestroyed)
                    offset = Add(more);
            });
        await Show(popup).UntilClosed();
        // refresh, as invited managers may have joined
        Refresh();

        int Add(TournamentInvitationsData page)
        {
            popup.AddManagers(page.Invitees, page.HasMore, (manager, row) => Run(() => SendInvitation(manager, row)));
            return page.NextOffset;
        }
    }

    async Task SendInvitation(User manager, InvitationRow row)
    {
        Game.Events.Log("FRENEMIES_INVITE_AT_DROP_DOWN_CLICKED");
        var request = ApiHelper.InviteToTournament(Id, manager.Id, "from_tournament_page");
        if (await Request(request) is { } answer)
            row.ShowInvited(answer.Message ?? "");
    }

    async Task RewardInviter()
    {
        if (await Request(ApiHelper.GetTournamentInviters(Id), loading: "Loading...") is not { Inviters: var inviters })
            return;
        Game.Dialogs.Choose("Who invited you?", inviters, inviter => Run(async () =>
            {
                if (
                    !await Game.Dialogs.Confirm(
                        "Confirm",
                        $"You have registered as {inviter.UserName}'s invitee.",
                        "Confirm",
                        "Cancel"
                    )
                )
                    return;
                if (await Request(ApiHelper.RewardInviter(Id, inviter.Id), loading: "Processing...") is not { } answer)
                    return;
                Game.Dialogs.ShowToast(answer);
                Refresh();
            }));
    }
}
