namespace Vantrel.Game;

public sealed class TeamController : BaseController<TeamView, ToTeam>
{
    const int Rivals = 3, History = 4;

    TeamPage data = new();

    protected override void Start()
    {
        View.Views.Changed += ShowTab;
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
        View.Squad.Add(List(out var squad));
        View.Matches.Add(List(out var matches));
        Run(async () =>
        {
            if (await Request<PlayerListPage>(ApiHelper.PlayerListPageUrl(Given.Id), quiet: true) is { } players)
                foreach (var player in players.Players) squad.Add(CardOf(player));
            if (await Request<MatchesPage>(ApiHelper.TeamMatchesUrl(Given.Id, 0, 0), quiet: true) is not { } answer) return;
            foreach (var match in answer.EndedMatches) matches.Add(RowOf(match));
            if (answer.EndedMatches.Count == 0) matches.Add(new EmptyList("No match has been played yet."));
        });
    }

    void ShowRichest()
    {
        var board = Show(new NetworthBoard());
        board.Chosen += club => board.Go(new ToTeam(club.User.TeamId, "team_page_leaderboard"));
        Load<DashboardNetworthLeaderboardData>(board, ApiHelper.GetNetworthLeaderboard(), board.Show);
    }

    static Scroll List(out Column rows) => Look.Page.Long(rows = new Column { Gap = Space.Small });

    static CompactPlayerCard CardOf(Player player)
    {
        var card = new CompactPlayerCard();
        card.Show(player);
        return card;
    }

    PlayedMatchRow RowOf(Match match)
    {
        var row = new PlayedMatchRow();
        row.Show(match, Given.Id);
        row.Pressed = () => Game.Go(new ToMatch(match.Id));
        return row;
    }

    void ShowTab(int tab)
    {
        if (tab == Rivals) Run(async () =>
        {
            if (await Request<TeamPageRivalsData>(ApiHelper.TeamRivalsUrl(Given.Id)) is not { } rivals) return;
            View.Rivals.Show(rivals, "Clubs become rivals when they meet again and again.");
            foreach (var row in View.Rivals.Rows) row.Pressed = () => Game.Go(new ToTeam(row.Rival.RivalTeam.Id));
        });
        else if (tab == History) Run(async () =>
        {
            if (await Request<TeamTransferHistory>(ApiHelper.TeamClubHistory(Given.Id)) is { } history) View.Record.Show(history, Given.Id);
        });
    }

    void ShowWaysToPlay()
    {
        var (team, manager) = (data.Team, Game.CurrentUserData ?? new());
        var popup = Show(new ChallengePopup(manager.ClubLogoUrl, team.User.ClubLogoUrl, team.Name));
        popup.Blitz.Cost = data.BlitzMatchCreditsMultiplier;
        popup.Series.Active = data.CanRequestForBilateralSeries;
        popup.Lead(team.Id, manager, $"challenge_from_team_{Given.TeamPageReferral}");
        if (!data.CanUserChallengeOtherTeam)
            foreach (var way in new[] { popup.Instant, popup.Blitz, popup.Challenge }) popup.Close(way, "You are not allowed to challenge this club. However you can play friendlies against them.");
        if (data.AlreadyScheduledFriendly) popup.Close(popup.Friendly, data.AlreadyScheduledFriendlyMsg);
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
