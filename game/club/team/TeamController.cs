namespace Vantrel.Game;

public sealed partial class TeamController : BaseController<TeamView, ToTeam>
{
    const int Matches = 1;
    const int Squad = 2;
    const int Rivals = 3;
    const int History = 4;

    static readonly string rivalsLockedMessage = $"Rivals unlock at manager level {TeamPageRivalsData.UnlockLevel}.";

    TeamPage data = new();
    PlayerListPage squad = new();

    /// <summary>
    /// The request for the squad in the order that the manager has chosen. Null for the default order.
    /// </summary>
    ApiRequest<PlayerListPage>? squadRequest;

    /// <summary>The ID of the club that is shown, by default the manager's own.</summary>
    int ClubId => Args.Id > 0 ? Args.Id : Game.Manager.ClubId;

    protected override void OnStart()
    {
        View.Head.MoreButton.Pressed = ShowActions;
        View.Challenge.Pressed = ShowWaysToPlay;
        View.Head.League.Pressed = () =>
            Game.Go(new ToLeague(data.Team.League!.Id, IsQualifier: data.Team.Type == "QUALIFIER_LEAGUE"));
        View.Overview.TrophyButton.Pressed = () => Show(new TrophyCabinet(data));
        View.Overview.Alliance.Pressed = () => Game.Go(new ToAlliance(data.Team.User.AllianceId));
        Wire(View.Head.HelpButton, new ToGameManualCategory(ManualTopic.Clubs));
        View.Overview.NetWorth.Pressed = ShowRichest;
        View.Overview.Legends.Pressed = () => Game.Go(new ToClubRecords(ClubId, data.Team.Name));
        WirePeople();
        View.Matches.MatchChosen += match => Game.Go(new ToMatch(match.Id, match.IsLive));
        View.Matches.LineupChosen += match => Game.Go(new ToLineup(match.Id));
        View.Matches.Season.Changed += _ => ShowMatches();
        View.SortButton.Pressed = () =>
            Game.Dialogs.Choose(
                "Sort",
                squad.SortOptionsValues,
                order =>
                {
                    View.SortButton.Text = squad.NameOfOrder(order);
                    squadRequest = ApiHelper.GetSortedPlayerList(ClubId, order);
                    ShowSquad();
                },
                squad.Order,
                squad.NameOfOrder
            );
        // another club's page is reloaded too, because a friend request or a block may have changed the actions that it
        // offers
        Subscribe(Rooms.OfManager(Game.Manager.UserId), ClubId == Game.Manager.ClubId ? OnResumed : Refresh);
        if (ClubId != Game.Manager.ClubId)
            ShowTabs();
    }

    protected override void OnResumed()
    {
        Refresh();
        ShowTabs();
    }

    void ShowTabs()
    {
        ShowMatches();
        ShowSquad();
        Load(View.Tabs[Rivals], ApiHelper.GetTeamRivals(ClubId), rivals =>
        {
            if (Game.Manager.ManagerLevel < TeamPageRivalsData.UnlockLevel)
                View.Rivals.Show(rivals, rivalsLockedMessage, rivalsLockedMessage);
            else
                View.Rivals.Show(
                    rivals,
                    "Clubs become rivals when they play each other often.",
                    "There's no club that they always beat."
                );
            foreach (var row in View.Rivals.Rows)
                row.Pressed = () => Game.Go(new ToTeam(row.Rival.RivalTeam.Id, "team_page"));
        });
        Load(View.Tabs[History], ApiHelper.GetClubHistory(ClubId), history => View.Timeline.Show(history, ClubId));
    }

    void Refresh() => Load(View, ApiHelper.GetTeamPage(ClubId), page =>
        {
            data = page;
            View.Show(page, Game.Manager.ClubId);
            if (page.ShowSocialTab)
                WireBookmark(View.Head.BookmarkButton, "Team", page.Team.Id, page.BookmarkId);
        });

    void ShowMatches() => Load(View.Tabs[Matches], View.Matches.RequestFor(ClubId), data =>
        {
            Render();
            SubscribeToScores(data.GetUnfinishedMatches(), _ => Render(), ShowMatches);

            void Render() => View.Matches.Show(data, ClubId, ClubId == Game.Manager.ClubId);
        });

    void ShowSquad() => Load(View.Tabs[Squad], squadRequest ?? ApiHelper.GetPlayerList(ClubId), data =>
        {
            squad = data;
            View.Squad.Show(data.Players, (card, player) => card.Show(player, data.Order));
        });

    void ShowRichest()
    {
        var board = Show(new NetWorthRankingView());
        board.ClubPressed += club => board.Go(new ToTeam(club.User.TeamId, "team_page_leaderboard"));
        Load(board, ApiHelper.GetRichestClubs(), board.Show);
    }

    void ShowWaysToPlay()
    {
        var team = data.Team;
        var manager = Game.Manager;
        var popup = Show(new ChallengePopup(manager.ClubLogoUrl, team.User.ClubLogoUrl, team.Name));
        popup.Blitz.Cost = data.BlitzFee;
        popup.Series.Active = data.CanRequestSeries;
        popup.SetUpOptions(team.Id, manager, "challenge_from_team", $"_{Args.TeamPageReferral}");
        if (!data.CanPlayPaidMatches)
            popup.LockPaidOptions(TeamPage.WhyNotChallenge(manager.IsNewcomer));
        if (data.IsFriendlyRefused)
            popup.Close(popup.Friendly, data.WhyNoFriendly);
        if (data.WhyNoRequest != "")
            popup.Close(popup.Series, data.WhyNoRequest);
    }

    void ShowActions()
    {
        var actions = Show(new ClubActions(data, Game.Manager));
        Wire(actions.Share, () => Then(Share), "TEAM_SHARE_CLICKED");
        Wire(actions.Gift, () => Then(ChooseGift));
        Wire(actions.Invite, () => Then(() => Run(Invite)));
        Wire(actions.Block, () => Then(() => Run(ToggleBlock)));
        Wire(actions.Rename, new ToSettings());
        Wire(actions.ChangeRegion, () => Then(() => Run(ChangeRegion)));
        Wire(
            actions.Membership,
            new ToMemberFeatures(4, "new_corvy_button_team_page"),
            "CORVY_BUTTON_ON_TEAM_PAGE_CLICKED",
            sells: true
        );

        void Then(Action next)
        {
            actions.ClosePopup();
            next();
        }
    }
}
