namespace Vantrel.Game;

/// <param name="Id">0 or less: the Challenger Cup, with all who have won it.</param>
/// <param name="ShowRewardsClaimedToast">He comes from the celebration of its end.</param>
/// <param name="ShowLastEight">Of the Challenger Cup.</param>
/// <param name="ShowChampions">The same.</param>
[Page(PageNames.Tournament, "Tournament", Icon.Tournament, Tab = Tab.Tournament)]
public sealed record ToRewardedTournaments(
    int Id = -1, bool ShowRewardsClaimedToast = false, bool ShowLastEight = false, bool ShowChampions = false) : Way;

/// <summary>One tournament: the way up to its trophy, what it is about, and who else could come along.</summary>
public sealed class TournamentController : TournamentPage<TournamentView, ToRewardedTournaments>
{
    const int Knockout = 0, Matches = 1, About = 2, Champions = 3;
    const string Invited = "FRENEMIES_INVITE_AT_CHALL_CUP_CLICKED";

    ChatDoor chat = null!;
    InvitationsView? invitations;
    RewardedTournamentStructure tree = new();
    RewardedTournamentFixturesData played = new();

    int Id => Given.Id;

    bool IsChallengerCup => Id <= 0;

    /// <summary>That he has his rewards isn't told again.</summary>
    public override Way Here => Given with { ShowRewardsClaimedToast = false };

    protected override void Start()
    {
        Game.Events.LogPurchase("VISITED_CHALLENGER_CUP");
        chat = new(this, View.About.ChatButton, messages =>
        {
            View.About.ChatButton.Text = messages == 0 ? "Chat" : $"Chat · {messages} new";
            View.Views.ShowNews(About, messages);
        });
        View.ShowTabs(knockout: !IsChallengerCup || Given.ShowLastEight, group: IsChallengerCup, champions: IsChallengerCup);
        View.Match.Active = !IsChallengerCup;
        if (IsChallengerCup) View.Views.Chosen = Given.ShowChampions ? Champions : Given.ShowLastEight ? Knockout : About;
        else View.Tree.Prizes.Pressed = View.About.RewardsButton.Pressed = () => Run(ShowPrizes);
        base.Start();
        if (Given.ShowRewardsClaimedToast) Game.Dialogs.ShowToast("Rewards claimed!");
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
                // the next cup has been drawn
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

    /// <summary>The page of the Challenger Cup may still show the one that is on.</summary>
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
        // after the draw nobody can come along any more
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

    /// <summary>The scores of all matches that are on go on, in the tree and among his own.</summary>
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

    /// <summary>With what his players have gained by now.</summary>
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
        // earlier servers only say it here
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
            // nobody is there any more to read it when the popup has been closed
            if (await Request(ApiHelper.GetRewardedTournamentInvitePeopleData(Id, offset)) is { } more && !popup.Destroyed) offset = Add(more);
        });
        await Show(popup).Left();
        // whoever has come along is in it by now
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
