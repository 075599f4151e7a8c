namespace Vantrel.Game;

public sealed class TeamController : BaseController<TeamView, ToTeam>
{
    const int Matches = 1, Squad = 2, Rivals = 3, History = 4;

    TeamPage data = new();
    PlayerListPage squad = new();

    protected override void Start()
    {
        View.Head.More.Pressed = ShowActions;
        View.Challenge.Pressed = ShowWaysToPlay;
        View.Head.League.Pressed = () => Game.Go(new ToLeague(data.Team.League!.Id));
        View.Overview.Cabinet.Pressed = () => Show(new TrophyCabinet(data));
        View.Overview.Stadium.Active = true;
        View.Overview.Networth.Pressed = ShowRichest;
        Load<TeamPage>(View, ApiHelper.TeamPageUrl(Given.Id), page =>
        {
            data = page;
            View.Show(page, Game.CurrentUserData?.TeamId ?? 0);
        });
        View.Matches.MatchChosen += match => Game.Go(new ToMatch(match.Id, match.Status == MatchStatus.Live));
        View.Matches.LineupChosen += match => Game.Go(new ToSetOrder(match.Id));
        View.Matches.Season.Changed += _ => ShowMatches();
        View.Sort.Pressed = () => Game.Dialogs.ShowDropdownPopover(
            "Sort", squad.SortOptionsNames, dismissAllowed: true,
            choice => ShowSquad(ApiHelper.GetPlayerListAfterSorting(Given.Id, squad.SortOptionsValues[choice])), squad.SortOptionsValues.IndexOf(squad.Order));
        ShowMatches();
        ShowSquad(ApiHelper.PlayerListPageUrl(Given.Id));
        Load<TeamPageRivalsData>(View.Views[Rivals], ApiHelper.TeamRivalsUrl(Given.Id), rivals =>
        {
            View.Rivals.Show(rivals, "Clubs become rivals when they meet again and again.");
            foreach (var row in View.Rivals.Rows) row.Pressed = () => Game.Go(new ToTeam(row.Rival.RivalTeam.Id, "team_page"));
        });
        Load<TeamTransferHistory>(View.Views[History], ApiHelper.TeamClubHistory(Given.Id), history => View.Record.Show(history, Given.Id));
    }

    void ShowMatches() =>
        Load<MatchesPage>(View.Views[Matches], View.Matches.Wanted(Given.Id), data => View.Matches.Show(data, Given.Id, Given.Id == Game.CurrentUserData?.TeamId));

    void ShowSquad(Address address) => Load<PlayerListPage>(View.Views[Squad], address, data =>
    {
        squad = data;
        View.Squad.Show(data.Players, (card, player) => card.Show(player));
    });

    void ShowRichest()
    {
        var board = Show(new NetworthBoard());
        board.Chosen += club => board.Go(new ToTeam(club.User.TeamId, "team_page_leaderboard"));
        Load<DashboardNetworthLeaderboardData>(board, ApiHelper.GetNetworthLeaderboard(), board.Show);
    }

    void ShowWaysToPlay()
    {
        const int LevelOfBlitz = 6;
        var (team, manager) = (data.Team, Game.CurrentUserData ?? new());
        var popup = Show(new ChallengePopup(manager.ClubLogoUrl, team.User.ClubLogoUrl, team.Name));
        popup.Blitz.Cost = data.BlitzMatchCreditsMultiplier;
        popup.Series.Active = data.CanRequestForBilateralSeries;
        popup.Series.Pressed = () => Go(new ToSeries(team.Id));
        foreach (var (way, kind) in new[] { (popup.Instant, "Instant"), (popup.Blitz, "Blitz"), (popup.Challenge, "Challenge"), (popup.Friendly, "Friendly") })
            way.Pressed = () => Go(new ToChallenge(team.Id, kind, $"challenge_from_team_{kind.ToLowerInvariant()}_{Given.TeamPageReferral}"));

        if (manager.ManagerLevel < LevelOfBlitz) Close(popup.Blitz, $"Unlocks at Manager Level {LevelOfBlitz}");
        if (!data.CanUserChallengeOtherTeam)
            foreach (var way in new[] { popup.Instant, popup.Blitz, popup.Challenge }) Close(way, "You are not allowed to challenge this club. However you can play friendlies against them.");
        if (data.AlreadyScheduledFriendly) Close(popup.Friendly, data.AlreadyScheduledFriendlyMsg);

        void Go(Way way)
        {
            popup.Leave();
            Game.Go(way);
        }

        void Close(ChallengeWay way, string why) => (way.Closed, way.Pressed) = (why, () => Game.Dialogs.ShowToast(why));
    }

    void ShowActions()
    {
        var actions = Show(new ClubActions(data));
        actions.Share.Active = false;
        actions.Bookmark.Pressed = () => Run(async () =>
        {
            KeyValuePair<string, string>[] form = [new("action_type", "Team"), new("action_id", $"{Given.Id}")];
            if (await Request<CreateBookmarkResponse>(ApiHelper.CreateBookmark(), form) is not { } made) return;
            data.BookmarkId = made.BookmarkId;
            actions.Leave();
            Game.Dialogs.ShowToast(made.Message ?? "");
        });
    }
}
