/*
 * Runs the page of a club, the manager's own or another. OnStart connects the buttons and gives
 * AutoRefresh a callback that loads the page through Refresh and its tabs through ShowTabs. The
 * answers for the page and the squad are kept in data and squad, which handlers read when pressed,
 * so they act on what was loaded last. Tabs load separately, so choosing a season or an order
 * reloads only the list concerned.
 */
namespace Vantrel.Game;

public sealed partial class TeamController : BaseController<TeamView, ToTeam>
{
    /// <summary>
    /// These are indexes into View.Tabs and must follow the order of the tabs there.
    /// </summary>
    const int MatchesTab = 1;
    const int SquadTab = 2;
    const int RivalsTab = 3;
    const int HistoryTab = 4;

    /// <summary>
    /// Starts as an empty page rather than null, and each Refresh replaces the whole object.
    /// </summary>
    TeamPage data = new();
    PlayerListPage squad = new();

    /// <summary>
    /// The request for the squad in the order that the manager has chosen. Null for the default order.
    /// </summary>
    ApiRequest<PlayerListPage>? squadRequest;

    /// <summary>The ID of the club that is shown, by default the manager's own.</summary>
    int ClubId => Args.Id > 0 ? Args.Id : Game.Manager.ClubId;

    /// <summary>
    /// True both for an ID of 0 and when the manager's own club is given by its ID.
    /// </summary>
    bool IsOwn => ClubId == Game.Manager.ClubId;

    protected override void OnStart()
    {
        View.Head.MoreButton.Pressed = ShowActions;
        View.Challenge.Pressed = ShowWaysToPlay;
        View.Head.League.Pressed = OpenLeague;
        // The handlers read data on the press. Passing its values now would fix those of the empty
        // page.
        View.Overview.TrophyButton.Pressed = () => Show(new TrophyCabinet(data));
        View.Overview.Alliance.Pressed = () => Game.Go(new ToAlliance(data.Team.User.AllianceId));
        Wire(View.Head.HelpButton, new ToGameManualCategory(ManualTopic.Clubs));
        View.Overview.NetWorth.Pressed = ShowRichest;
        View.Overview.Legends.Pressed = () => Game.Go(new ToClubRecords(ClubId, data.Team.Name));
        WirePeople();
        View.Matches.MatchChosen += match => Game.Go(new ToMatch(match.Id, match.IsLive));
        View.Matches.LineupChosen += match => Game.Go(new ToLineup(match.Id));
        View.Matches.Season.Changed += _ => ShowMatches();
        View.SortButton.Pressed = ChooseOrder;
        // another club's page also depends on the manager's own data, such as friends and blocks. When a season begins,
        // the data of every manager changes
        AutoRefresh(() =>
        {
            Refresh();
            ShowTabs();
        });
    }

    /// <summary>
    /// Needs a club that has a league, because the league's ID is read without a check for null.
    /// </summary>
    void OpenLeague()
    {
        bool isQualifier = data.Team.Type == "QUALIFIER_LEAGUE";
        Game.Go(new ToLeague(data.Team.League!.Id, IsQualifier: isQualifier));
    }

    void ChooseOrder() =>
        Game.Dialogs.Choose(
            "Sort",
            squad.SortOptionsValues,
            order =>
            {
                View.SortButton.Text = squad.GetOrderName(order);
                // Kept for later loads as well, so that an automatic refresh doesn't return the
                // squad to the default order.
                squadRequest = ApiHelper.GetSortedPlayerList(ClubId, order);
                ShowSquad();
            },
            squad.Order,
            squad.GetOrderName
        );

    void ShowTabs()
    {
        ShowMatches();
        ShowSquad();
        Load(View.Tabs[RivalsTab], ApiHelper.GetTeamRivals(ClubId), ShowRivals);
        Load(View.Tabs[HistoryTab], ApiHelper.GetClubHistory(ClubId), history => View.Timeline.Show(history, ClubId));
    }

    void ShowRivals(TeamPageRivalsData rivals)
    {
        // Below the unlock level, both empty lists name the level needed, as the usual
        // explanations would suggest that playing more is enough.
        if (Game.Manager.ManagerLevel < TeamPageRivalsData.UnlockLevel)
        {
            string message = $"Rivals unlock at manager level {TeamPageRivalsData.UnlockLevel}.";
            View.Rivals.Show(rivals, noRivals: message, noBunnies: message);
        }
        else
            View.Rivals.Show(
                rivals,
                noRivals: "Clubs become rivals when they play each other often.",
                noBunnies: "Clubs become bunnies when they keep losing, and never win."
            );
        // The rows are connected after Show has been given the rivals, so that the handlers belong
        // to the rows for these clubs.
        foreach (var row in View.Rivals.Rows)
            row.Pressed = () => Game.Go(new ToTeam(row.Rival.RivalTeam.Id, "team_page"));
    }

    /// <summary>
    /// Loads the page without its tabs, so an action such as following a club doesn't reload the
    /// matches or the squad.
    /// </summary>
    void Refresh() => Load(View, ApiHelper.GetTeamPage(ClubId), page =>
        {
            data = page;
            View.Show(page, Game.Manager.ClubId);
            if (page.ShowSocialTab)
                WireBookmark(View.Head.BookmarkButton, "Team", page.Team.Id, page.BookmarkId);
        });

    void ShowMatches() => Load(View.Tabs[MatchesTab], View.Matches.RequestFor(ClubId), matches =>
        {
            Render();
            // The first callback only draws the loaded matches again, while the second requests
            // the list anew.
            SubscribeToScores(matches.GetUnfinishedMatches(), _ => Render(), ShowMatches);

            void Render() => View.Matches.Show(matches, ClubId, IsOwn);
        });

    void ShowSquad() => Load(View.Tabs[SquadTab], squadRequest ?? ApiHelper.GetPlayerList(ClubId), answer =>
        {
            // ChooseOrder takes its options, the current order and the names of the orders from
            // this answer.
            squad = answer;
            View.Squad.Show(answer.Players, (card, player) => card.Show(player, answer.Order));
        });

    void ShowRichest()
    {
        // Each press creates a new popup, so ClubPressed gets one handler. It is connected before
        // loading starts, and the popup is already open while the list loads.
        var popup = Show(new NetWorthRankingView());
        popup.ClubPressed += club => popup.Go(new ToTeam(club.User.TeamId, "team_page_leaderboard"));
        Load(popup, ApiHelper.GetRichestClubs(), popup.Show);
    }

    /// <summary>
    /// The restrictions are checked independently, so several can apply at once. A series can be
    /// inactive, or locked with a reason, and an empty WhyNoRequest means there is nothing to
    /// explain.
    /// </summary>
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
            popup.Lock(popup.Friendly, data.WhyNoFriendly);
        if (data.WhyNoRequest != "")
            popup.Lock(popup.Series, data.WhyNoRequest);
    }

    void ShowActions()
    {
        var actions = Show(new ClubActions(data, Game.Manager));
        Wire(actions.Share, () => Then(Share), "TEAM_SHARE_CLICKED");
        Wire(actions.Gift, () => Then(ChooseGift));
        Wire(actions.Invite, () => Then(() => Run(InviteToTournament)));
        // Whether to block or unblock is decided on the press, from the data loaded last.
        Wire(actions.Block, () => Then(() => Run(data.IsBlocked ? UnblockManager : BlockManager)));
        Wire(actions.Rename, new ToSettings());
        Wire(actions.ChangeRegion, () => Then(() => Run(ChangeRegion)));
        Wire(
            actions.Membership,
            new ToMemberFeatures(GroupId: 4, "new_corvy_button_team_page"),
            "CORVY_BUTTON_ON_TEAM_PAGE_CLICKED",
            sells: true
        );

        // Closes the actions before the next step, so that its dialog or popup doesn't open on top
        // of them.
        void Then(Action next)
        {
            actions.ClosePopup();
            next();
        }
    }
}
