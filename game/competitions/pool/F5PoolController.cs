namespace Vantrel.Game;

/// <param name="ShowLeaderboardAnimation">Whether the manager has just won a match, and sees how they have climbed in the leaderboard.</param>
[Page("F5poolPage", "5-over pool", Icon.Pool, Tab = Tab.Tournament)]
[InMenu(MenuPart.Compete, 4, "F5_POOL_CLICKED")]
public sealed record ToF5Pool(bool ShowLeaderboardAnimation = false) : Route;

/// <summary>Shows the manager's standing in the five-over pool, and leads to their next opponent.</summary>
public sealed class F5PoolController : BaseController<PoolView, ToF5Pool>
{
    const string Wins = "wins";

    /// <summary>The number of managers above this one in the part of the leaderboard around them.</summary>
    const int Above = 3;

    F5PoolPageData page = new();
    bool hasShownClimb;

    /// <summary>Leaves out the climb after the last match, so that it isn't shown again.</summary>
    public override Route Here => new ToF5Pool();

    protected override void Start()
    {
        Wire(View.Card.FindButton, () => Run(Search), "F5_FIND_MATCH_CLICKED", onlyNew: true);
        View.Card.MatchButton.Pressed = () => Run(PlayOn);
        View.Card.FaqButton.Pressed = () => Show(new PoolGuideView(Game.Manager.IsNewcomer));
        View.Card.EveryBall.On = Game.Matches.DecidesEveryBall;
        View.Card.EveryBall.Changed += on =>
        {
            Game.Matches.DecidesEveryBall = on;
            Fetch();
        };
        View.Card.Rank.Pressed = () => View.Books.Choose(1);
        View.Card.Rested = View.Mission.Renewed = View.Reward.Restarted = Fetch;
        View.Card.VideoButton.Pressed = () => Run(WatchClip);
        Wire(View.Tour, new ToWorldTour());
        View.Mission.Collect.Pressed = () => Run(Collect);
        Follow(Rooms.SquadOf(Game.Manager.UserId), Fetch);
    }

    void Fetch() => Load(View, ApiHelper.F5PoolIndex(Game.Matches.DecidesEveryBall), data =>
    {
        Game.Events.LogNewUser("F5_POOL_VISITED");
        page = data;
        View.Show(data, Game.Manager);
        View.Card.Standing = Game.Matches.FindKept() is { } kept && kept.MatchId == data.Match.Id ? kept.Standing : "";
        Load(View.Books[1], ApiHelper.F5PoolLeaderboard(false), ShowLeaderboard);
        Load(View.Books[2], ApiHelper.F5PoolMatches(Game.Manager.ClubId), matches =>
            View.ShowMatches(matches.EndedMatches, Game.Manager.ClubId, match => Game.Go(new ToMatchSummary(match.Id))));
        if (Args.ShowLeaderboardAnimation && !hasShownClimb) Run(ShowClimb);
    });

    protected override void ShownAgain() => Fetch();

    public override bool BeginMatch()
    {
        if (!View.Part.HasContents) return true;
        View.Books.Choose(0);
        if (View.Card.FindButton.Active) View.Card.FindButton.Press();
        else if (View.Card.MatchButton.Active) View.Card.MatchButton.Press();
        else Game.Dialogs.ShowToast("Your players aren't back yet.");
        return true;
    }

    async Task Search()
    {
        if (Game.Matches.FindKept() != null)
        {
            await Game.Matches.OfferKept();
            return;
        }
        await Game.Open(new ToPoolSearch(page.OwnTeamBattingStars, page.OwnTeamBowlingStars)).Left();
        Fetch();
    }

    async Task Collect()
    {
        await Game.Open(new ToDailyQuest()).Left();
        Fetch();
    }

    /// <summary>Resumes a match whose opponent was found, but which hasn't been played to its end.</summary>
    async Task PlayOn()
    {
        if (await Request(ApiHelper.GetSimulationRejoinMatchData(page.Match.Id), refused: Refuse) != null) Game.Matches.Enter(page.Match.Id, View);

        void Refuse(ResponseDataModel answer)
        {
            bool isLost = answer.Status == AnswerStatus.MatchForfeited;
            Game.Dialogs.ShowToast(isLost ? "Match has been Forfeited" : answer.GetErrorMessage());
            if (isLost) Fetch();
        }
    }

    /// <summary>Shows the sponsor's clip. The players come back at once if the manager watches it to its end.</summary>
    async Task WatchClip()
    {
        var clip = Show(new SponsorClip());
        await clip.Left();
        if (!clip.IsOver || await Request(ApiHelper.F5PoolPageRewardedVideo()) == null) return;
        Game.Dialogs.ShowToast("Great! Our players have returned home");
        Fetch();
    }

    void ShowLeaderboard(DashboardNetworthLeaderboardData data)
    {
        View.BoardTitle.Text = data.LeaderboardTitle;
        View.Leaderboard.Show(
            [.. data.Leaderboard.Select(Ranked)], Wins, data.CurrentUserRank, [.. data.MembersClose.Select(Ranked)],
            from: Math.Max(1, data.CurrentUserRank - Above));
    }

    async Task ShowClimb()
    {
        hasShownClimb = true;
        if (await Request(ApiHelper.F5PoolLeaderboard(true), quiet: true) is not { } data) return;
        int rank = data.CurrentUserRank, before = data.OldUserRank;
        // for a manager among the best, the server may send no separate list of those around them
        IEnumerable<GreenLeaderboard> near = data.MembersClose.Count > 0 ? data.MembersClose : data.Leaderboard.Skip(rank - 1 - Above);
        if (rank < before && Around(near, rank) is (var around, { } own))
            Show(new PoolClimbView(data.LeaderboardTitle, own, before, rank, around, Around(data.OldMemberClose, before).Others));
    }

    /// <summary>Separates the manager's own entry from those around it: up to three above, and three below.</summary>
    (List<RankedOne> Others, RankedOne? Own) Around(IEnumerable<GreenLeaderboard> near, int rank)
    {
        var ranked = near.Select(one => Ranked(one) with { Value = Quantity.Of(one.Rating, "win") }).ToList();
        int at = Math.Min(rank - 1, Above);
        var own = ranked.ElementAtOrDefault(at);
        if (own != null) ranked.RemoveAt(at);
        return (ranked, own);
    }

    RankedOne Ranked(GreenLeaderboard one) => new(
        one.User.UserName, one.User.TeamName, one.User.ProfilePictureUrl, $"{one.Rating}", () => Game.Go(new ToTeam(one.User.TeamId, "f5_pool_leaderboard")))
    {
        Aside = (Quantity.Of(one.Points, "point"), Palette.Gold), Color = ManagerColor.Of(one.User),
    };
}
