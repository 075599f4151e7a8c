/*
 * Runs the page of the five-over pool. Refresh asks the server for the page, ShowPage hands the
 * answer to the view and then loads the rankings and the match list into their tabs. Countdowns,
 * the every-ball switch, closed popups and a return to the page lead back to Refresh, so what is
 * shown comes from a new answer and isn't patched locally. The last answer stays in the page
 * field, from which Search and ResumeMatch take the team's stars and the match ID.
 */
namespace Vantrel.Game;

/// <param name="ShowLeaderboardAnimation">Whether to show how the manager has climbed the leaderboard after a
/// win.</param>
[Page("F5poolPage", "5-over pool", Icon.Pool, Tab = Tab.Tournament)]
[InMenu(MenuSection.Compete, 4, "F5_POOL_CLICKED")]
public sealed record ToFiveOverPool(bool ShowLeaderboardAnimation = false) : Route;

/// <summary>Shows the manager's standing in the five-over pool, and finds opponents for them.</summary>
public sealed class FiveOverPoolController : BaseController<PoolView, ToFiveOverPool>
{
    const string Wins = "wins";

    /// <summary>
    /// The number of entries listed above the manager's own, when the leaderboard shows the ranks around them.
    /// </summary>
    const int RanksAbove = 3;

    /// <summary>
    /// Replaced as a whole by ShowPage. It starts as an empty page instead of null, so that
    /// handlers can read it before the first answer has arrived.
    /// </summary>
    FiveOverPoolPage page = new();
    /// <summary>
    /// Needed because ShowPage runs again after each refresh while Args still asks for the climb.
    /// </summary>
    bool hasShownClimb;

    /// <summary>Leaves out the manager's climb after the last match, so that the climb isn't shown again.</summary>
    public override Route ReturnRoute => new ToFiveOverPool();

    protected override void OnStart()
    {
        WireCard(View.Card);
        View.DailyGoal.CollectButton.Pressed = () => Run(OpenDailyGoals);
        View.DailyGoal.CountdownCompleted = Refresh;
        View.MegaReward.CountdownCompleted = Refresh;
        Wire(View.Tour, new ToWorldTour());
        Subscribe(Rooms.SquadOf(Game.Manager.UserId), Refresh);
    }

    void WireCard(PoolCard card)
    {
        Wire(card.FindButton, () => Run(Search), "F5_FIND_MATCH_CLICKED", onlyNew: true);
        card.ResumeButton.Pressed = () => Run(ResumeMatch);
        card.FaqButton.Pressed = () => Show(new PoolGuideView(Game.Manager.IsNewcomer));
        card.RankButton.Pressed = () => View.Tabs.Select(PoolView.RankingsTab);
        card.VideoButton.Pressed = () => Run(WatchClip);
        card.CountdownCompleted = Refresh;
        // The switch gets its state before the handler below is attached, so this assignment can't
        // set off a reload.
        card.EveryBall.IsOn = Game.Matches.DecidesEveryBall;
        card.EveryBall.Changed += isOn =>
        {
            // Must come before Refresh, which sends this setting along with its request. The other
            // way round, the page would be loaded for the previous choice.
            Game.Matches.DecidesEveryBall = isOn;
            Refresh();
        };
    }

    void Refresh() => Load(View, ApiHelper.GetFiveOverPoolPage(Game.Matches.DecidesEveryBall), ShowPage);

    void ShowPage(FiveOverPoolPage newPage)
    {
        Game.Events.LogForNewManager("F5_POOL_VISITED");
        page = newPage;
        View.Show(page, Game.Manager);
        var savedMatch = Game.Matches.FindSavedMatch();
        // Without a saved match, the left side is null and equals no ID. If match 71 is saved but
        // the page is about match 72, the score is empty too, and the card hides it.
        View.Card.Score = savedMatch?.MatchId == page.Match.Id ? savedMatch.ScoreText : "";
        // Asks for the plain leaderboard. ShowClimb sends its own request for the data of the
        // animation.
        Load(
            View.Tabs[PoolView.RankingsTab],
            ApiHelper.GetFiveOverPoolLeaderboard(showLeaderboardAnimation: false),
            ShowLeaderboard
        );
        Load(View.Tabs[PoolView.MatchesTab], ApiHelper.GetFiveOverPoolMatches(Game.Manager.ClubId), ShowMatches);
        if (Args.ShowLeaderboardAnimation && !hasShownClimb)
            Run(ShowClimb);
    }

    void ShowMatches(MatchesPage data) =>
        View.ShowMatches(data.EndedMatches, Game.Manager.ClubId, match => Game.Go(new ToMatchSummary(match.Id)));

    protected override void OnResumed() => Refresh();

    /// <summary>
    /// Presses the button that the card offers at the moment, so that the handlers from WireCard
    /// run as they do for a tap. The find and resume buttons aren't active together, because
    /// PoolCard offers a search only if no match is unfinished.
    /// </summary>
    public override bool BeginMatch()
    {
        // Until the page has loaded, the buttons don't reflect the server's answer yet, so none is
        // pressed.
        if (!View.Part.HasContents)
            return true;
        View.Tabs.Select(PoolView.PlayTab);
        if (View.Card.FindButton.Active)
            View.Card.FindButton.Press();
        else if (View.Card.ResumeButton.Active)
            View.Card.ResumeButton.Press();
        else
            Game.Dialogs.ShowToast("Your players aren't back yet.");
        return true;
    }

    async Task Search()
    {
        // A match saved on this device comes first: the manager is offered that one, and no search
        // is opened.
        if (Game.Matches.FindSavedMatch() != null)
        {
            await Game.Matches.OfferToResume();
            return;
        }
        // The page is loaded again after the popup, since the search may have left behind a match
        // that can now be resumed.
        await Game.OpenPopup(new ToPoolSearch(page.OwnTeamBattingStars, page.OwnTeamBowlingStars)).UntilClosed();
        Refresh();
    }

    async Task OpenDailyGoals()
    {
        await Game.OpenPopup(new ToDailyGoals(Collects: true)).UntilClosed();
        Refresh();
    }

    /// <summary>Resumes an unfinished match.</summary>
    async Task ResumeMatch()
    {
        // The answer is null if the request was refused, so the match opens only once the server
        // has let the manager back in.
        var answer = await Request(ApiHelper.RejoinMatch(page.Match.Id), refused: ExplainRefusal);
        if (answer != null)
            Game.Matches.OpenMatch(page.Match.Id, View);

        void ExplainRefusal(ApiResponse refusal)
        {
            // A forfeited match can't be resumed, so the page is reloaded to replace the outdated
            // button. Other refusals show the server's message and leave the page as it is.
            bool isLost = refusal.Status == ResponseStatus.MatchForfeited;
            Game.Dialogs.ShowToast(isLost ? "The match has been forfeited" : refusal.GetErrorMessage());
            if (isLost)
                Refresh();
        }
    }

    /// <summary>
    /// Shows the sponsor's clip. If the manager watches it to the end, the players needn't rest any longer.
    /// </summary>
    async Task WatchClip()
    {
        var clip = Show(new SponsorClip());
        await clip.UntilClosed();
        // A clip closed early ends here, before the server is asked to end the rest.
        if (!clip.IsOver)
            return;
        var answer = await Request(ApiHelper.EndPoolRest());
        if (answer == null)
            return;
        Game.Dialogs.ShowToast("Great! Our players have returned");
        Refresh();
    }

    void ShowLeaderboard(LeaderboardData data)
    {
        View.BoardTitle.Text = data.LeaderboardTitle;
        // The nearby list starts three ranks above the manager: rank 10 gives 7. At rank 2, the
        // result of -1 is raised to 1, the first rank there is.
        View.Leaderboard.Show(
            data.Leaders.ConvertAll(CreateEntry),
            Wins,
            data.UserRank,
            data.Neighbours.ConvertAll(CreateEntry),
            nearbyRank: Math.Max(1, data.UserRank - RanksAbove)
        );
    }

    async Task ShowClimb()
    {
        // Set before the first await, so that a refresh during the request doesn't start a second
        // climb. It stays set if the request fails, so the climb isn't tried again.
        hasShownClimb = true;
        var request = ApiHelper.GetFiveOverPoolLeaderboard(showLeaderboardAnimation: true);
        if (await Request(request, quiet: true) is not { } data)
            return;
        int rank = data.UserRank;
        int previousRank = data.PreviousUserRank;
        // A lower number is a better rank: from 12 to 9 is a climb, while an equal or higher
        // number ends the method.
        bool hasClimbed = rank < previousRank;
        if (!hasClimbed)
            return;
        // for a manager near the top, the server may not send a separate list of the managers around them: take those
        // from the leaders
        IEnumerable<LeaderboardEntry> neighbours =
            data.Neighbours.Count > 0 ? data.Neighbours : data.Leaders.Skip(rank - 1 - RanksAbove);
        // With the leaders as neighbours, rank 5 skips 5 - 1 - 3 = 1 entry, which puts the manager
        // at index 3. At rank 2 the count is negative and Skip leaves out nothing, so they are at
        // index 1. SplitOwnEntry computes the same positions.
        var (others, own) = SplitOwnEntry(neighbours, rank);
        if (own == null)
            return;

        // The manager's former entry is dropped, because the view moves the current one from the
        // old rank to the new.
        var previousOthers = SplitOwnEntry(data.PreviousNeighbours, previousRank).Others;
        Show(new PoolClimbView(data.LeaderboardTitle, own, previousRank, rank, others, previousOthers));
    }

    /// <summary>Separates the manager's own entry from those around it: up to three above, and three below.</summary>
    (List<RankingEntry> Others, RankingEntry? Own) SplitOwnEntry(IEnumerable<LeaderboardEntry> neighbours, int rank)
    {
        var entries = neighbours
            .Select(entry => CreateEntry(entry) with { Value = Quantity.Of(entry.Wins, "win") })
            .ToList();
        // Fewer than three entries can precede the manager near the top: rank 1 gives index 0,
        // rank 3 gives 2, and from rank 4 on it is 3.
        int ownIndex = Math.Min(rank - 1, RanksAbove);
        // Null if the list is too short to reach the manager. ShowClimb then shows nothing.
        var own = entries.ElementAtOrDefault(ownIndex);
        if (own != null)
            entries.RemoveAt(ownIndex);
        return (entries, own);
    }

    /// <summary>
    /// Gives the wins as a bare number, which suits the leaderboard. SplitOwnEntry replaces it with
    /// a number and its unit.
    /// </summary>
    RankingEntry CreateEntry(LeaderboardEntry entry)
    {
        var user = entry.User;
        return new(user.UserName, user.TeamName, user.ProfilePictureUrl, $"{entry.Wins}", () =>
            Game.Go(new ToTeam(user.TeamId, "f5_pool_leaderboard"))
        )
        {
            SecondaryValue = (Quantity.Of(entry.Points, "point"), Palette.Gold),
            Color = ManagerColor.Of(user),
        };
    }
}
