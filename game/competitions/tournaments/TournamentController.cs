namespace Vantrel.Game;

/// <param name="Id">The tournament, or 0 or less for the Challenger Cup and all who have won it.</param>
/// <param name="ShowRewardsClaimedToast">Whether the manager comes from the celebration in which they have collected the rewards.</param>
/// <param name="ShowLastEight">Whether to open the last eight of the Challenger Cup.</param>
/// <param name="ShowChampions">Whether to open the champions of the Challenger Cup.</param>
[Page(PageNames.Tournament, "Tournament", Icon.Tournament, Tab = Tab.Tournament)]
public sealed record ToRewardedTournaments(
    int Id = -1, bool ShowRewardsClaimedToast = false, bool ShowLastEight = false, bool ShowChampions = false) : Route;

/// <summary>Shows a tournament with its knockout matches and its rules, and lets the manager join it and invite others.</summary>
public sealed class TournamentController : TournamentPage<TournamentView, ToRewardedTournaments>
{
    const int Knockout = 0, Matches = 1, About = 2, Champions = 3;
    const string Invited = "FRENEMIES_INVITE_AT_CHALL_CUP_CLICKED";

    ChatDoor chat = null!;
    InvitationsView? invitations;
    RewardedTournamentStructure tree = new();
    RewardedTournamentFixturesData played = new();

    int Id => Args.Id;

    bool IsChallengerCup => Id <= 0;

    /// <summary>Leaves out the toast about the rewards, so that it isn't shown again.</summary>
    public override Route Here => Args with { ShowRewardsClaimedToast = false };

    protected override void Start()
    {
        Game.Events.LogPurchase("VISITED_CHALLENGER_CUP");
        chat = new(this, View.About.ChatButton, messages =>
        {
            View.About.ChatButton.Text = messages == 0 ? "Chat" : $"Chat · {messages} new";
            View.Views.ShowNews(About, messages);
        });
        View.ShowTabs(knockout: !IsChallengerCup || Args.ShowLastEight, group: IsChallengerCup, champions: IsChallengerCup);
        View.Match.Active = !IsChallengerCup;
        if (IsChallengerCup) View.Views.Chosen = Args.ShowChampions ? Champions : Args.ShowLastEight ? Knockout : About;
        else View.Tree.Prizes.Pressed = View.About.RewardsButton.Pressed = () => Run(ShowPrizes);
        base.Start();
        if (Args.ShowRewardsClaimedToast) Game.Dialogs.ShowToast("Rewards claimed!");
    }

    protected override void Look()
    {
        if (IsChallengerCup)
        {
            Load(View, ApiHelper.RewardedTournamentOverview(Id), overview =>
            {
                (View.Title, View.Note) = ("Challenger Cup", "The cup of all divisions");
                View.About.Show(overview, "Challenger Cup", CupLook.Challenger);
                View.About.RegisterButton.Pressed = () => Run(OfferNextCup);
                View.ShowTabs(knockout: overview.ShowFinalsTab, group: true, champions: true);
                // the last eight are gone because the next cup has been drawn
                if (!overview.ShowFinalsTab && View.Views.Chosen == Knockout) View.Views.Choose(About);
            });
            Load(View.Views[Knockout], ApiHelper.RewardedTournamentFinals(Id), lastEight =>
            {
                View.Tree.Show(tree = lastEight, OwnTeam);
                FollowMatches();
            });
            Load(View.Views[Matches], ApiHelper.RewardedTournamentMatches(Id), matches =>
            {
                View.Group.Show(played = matches, OwnTeam);
                FollowMatches();
            });
            Load(View.Views[Champions], ApiHelper.RewardedTournamentHallOfFame(), View.Champions.Show);
            return;
        }
        Load(View, ApiHelper.RewardedTournamentFinals(Id), Show);
        Load(View.Views[About], ApiHelper.RewardedTournamentOverview(Id), ShowAbout);
    }

    /// <summary>Offers the next cup in a popup, as the page of the Challenger Cup may still show the current one.</summary>
    async Task OfferNextCup()
    {
        if (await Request(ApiHelper.ChallengerCupOverview()) is not { NextCup: var next }) return;
        await Game.Open(new ToChallengerCupPopup(next)).Left();
        Look();
    }

    void Show(RewardedTournamentStructure structure)
    {
        tree = structure;
        View.Show(tree, OwnTeam);
        chat.Show(tree.ChatBoxId, tree.UnreadMessages, () => new ToChat(tree.ChatBoxId, tree.TournamentName));
        var match = tree.CurrentlyPlayingMatch;
        View.Match.TimeHasCome = Look;
        Wire(View.Match.InviteButton, () => Run(Invite), Invited);
        // nobody can join after the draw
        if (!View.Match.InviteButton.Active) invitations?.Leave();
        if (match.Id > 0) Lead(View.Match, match);
        else View.Match.Button.Pressed = () =>
        {
            if (tree.TournamentCard.ShowRegistrationButton) ShowDetails(tree.TournamentCard, View.Match.TimeLeft, []);
            else if (tree is { TournamentStageNumber: 1, UserStageNumber: 1 }) Run(ShowTeam);
            else Game.Go(new ToTournaments());
        };
        FollowMatches();
        if (tree is { TournamentStageNumber: 1, UserStageNumber: 1 } && Game.Told.Has(TournamentLessons.First.Told))
            Game.Assistant.Advise(TournamentLessons.Drawn, () => Game.Go(new ToHome()));
    }

    /// <summary>Keeps the scores of all live matches up to date, both in the bracket and among the manager's own matches.</summary>
    void FollowMatches()
    {
        var ties = tree.Ties.Where(tie => tie.Status == MatchStatus.Live).ToDictionary(tie => tie.MatchId);
        var own = played.KnockoutMatches.Where(match => !match.IsMatchEnded()).ToList();
        if (ties.Count + own.Count == 0) return;
        FollowScores(own.Concat(ties.Values.Select(tie => tie.Match)), match =>
        {
            if (own.Contains(match))
            {
                View.Group.Show(played, OwnTeam);
                return;
            }
            ties[match.Id].Enter(match);
            View.Tree.Show(tree, OwnTeam);
            if (match.IsOf(OwnTeam)) View.Match.ShowScore(match, OwnTeam);
        }, Look);
    }

    async Task ShowTeam()
    {
        if (await Request(ApiHelper.GetMyTeamRewardedTourney(Id), loading: "Loading..") is not { } team) return;
        var popup = new SquadPopup("My team", "Nobody can play right now.");
        popup.Show(team.PlayersData);
        Show(popup);
    }

    /// <summary>Shows the prizes, and what the manager's players have gained so far.</summary>
    async Task ShowPrizes()
    {
        if (await Request(ApiHelper.RewardedTournamentOverview(Id)) is not { RewardsData: var gains }) return;
        var popup = new TournamentPrizesView();
        popup.Show(tree.TournamentCard, gains);
        Show(popup);
    }

    void ShowAbout(RewardedTournamentOverviewData overview)
    {
        var about = View.About;
        about.Show(overview, tree.TournamentName, CupLook.Of(tree.TournamentCard));
        // older servers only send the chat's ID here
        if (tree.ChatBoxId == -1) chat.Show(overview.ChatBoxId, 0, () => new ToChat(overview.ChatBoxId, tree.TournamentName));
        about.RegisterButton.Pressed = () => ShowDetails(tree.TournamentCard, View.Match.TimeLeft, []);
        Wire(about.InviteButton, () => Run(Invite), Invited);
        Wire(about.GiveCreditsButton, () => Run(Thank), "Clicked_on_GiveCredits_Button");
    }

    async Task Invite()
    {
        if (await Request(ApiHelper.GetRewardedTournamentInvitePeopleData(Id, 0), loading: "Loading...") is not { } first) return;
        var popup = invitations = new() { Missing = first.Missing };
        int offset = Add(first);
        popup.MoreButton.Pressed = () => Run(async () =>
        {
            // the popup may have been closed before the response
            if (await Request(ApiHelper.GetRewardedTournamentInvitePeopleData(Id, offset)) is { } more && !popup.Destroyed) offset = Add(more);
        });
        await Show(popup).Left();
        // refresh, as invited managers may have joined
        Look();

        int Add(RewardedTournamentInviteesListData page)
        {
            popup.Add(page.InviteesList, page.HasMore, (manager, row) => Run(() => Ask(manager, row)));
            return page.Offset;
        }
    }

    async Task Ask(User manager, InvitationRow row)
    {
        Game.Events.Log("FRENEMIES_INVITE_AT_DROP_DOWN_CLICKED");
        var address = ApiHelper.InviteFriendToRewardedTournament(Id, manager.Id, "from_tournament_page");
        if (await Request(address) is { } answer) row.ShowInvited(answer.Message ?? "");
    }

    async Task Thank()
    {
        if (await Request(ApiHelper.GetRewardedTournamentInvitersData(Id), loading: "Loading...") is not { InvitorsList: var inviters }) return;
        Game.Dialogs.Choose("Select", inviters, inviter => Run(async () =>
        {
            if (!await Game.Dialogs.Confirms("Confirm", $"You have registered as {inviter.UserName}'s invitee.", "Confirm", "Cancel")) return;
            if (await Request(ApiHelper.AwardCreditsToInviter(Id, inviter.Id), loading: "Processing...") is not { } answer) return;
            Game.Dialogs.ShowToast(answer);
            Look();
        }));
    }
}
