/*
 * Fills the three books of the ladder popup on demand. Start wires the view and opens the first
 * book; from then on the Changed event leads to open, which runs the loader for that book. Each
 * loader requests its data, renders it and returns false if none came, which makes open forget the
 * book so that it can be tried again. A leaderboard handed over beforehand replaces the request,
 * silences the click log and lets the popup close itself after showing a climb.
 */
namespace Vantrel.Game;

/// <summary>Leaderboard, rewards and played matches of the ladder. Each is asked for when it is first looked at.</summary>
[Template("F5LadderBooksPopup")]
public sealed class F5LadderBooksController : BaseController<F5LadderBooksView>
{
    /// <summary>
    /// Seconds the popup stays open once the climb has finished.
    /// </summary>
    const double Looking = 1;

    /// <summary>
    /// Books that are loading or loaded; a failed one is taken out again.
    /// </summary>
    readonly HashSet<F5LadderBook> opened = [];

    /// <summary>The leaderboard, where the one who opens the popup has it already: the manager comes from a match.</summary>
    public F5LadderLeaderBoardData? leader_board_data { get; set; }

    protected override void start()
    {
        view.Cross.Pressed = close;
        // Attached before the first book is chosen below, because Choose relies on this handler to
        // load it.
        view.Books.Changed += book => open((F5LadderBook)book);
        int first = bundle.getInt("book", 0);
        if (first == 0) open(0);
        else view.Books.Choose(first);
    }

    void open(F5LadderBook book)
    {
        // Marked before the request is sent, so a second look while it is still running doesn't
        // send another.
        if (!opened.Add(book)) return;
        // Rewards, for example, is logged as LF5_REWARDS_CLICKED, and once more if a failed load
        // is retried.
        if (leader_board_data == null) game.logEventOnServerNewUser($"LF5_{book}_CLICKED".ToUpperInvariant());
        run(async () =>
        {
            bool there = await (book switch
            {
                F5LadderBook.Leaderboard => getF5LadderLeaderBoardDataAndRender(),
                F5LadderBook.Rewards => getF5LadderMatchRewardsDataAndRender(),
                _ => getPreviousMatchesList(),
            });
            // the next look at it tries again
            if (!there) opened.Remove(book);
        });
    }

    async Task<bool> getF5LadderLeaderBoardDataAndRender()
    {
        // The change in rank counts only for a board that was handed over; a requested one passes
        // 0.
        bool from_match = leader_board_data != null;
        var board = leader_board_data ?? await request<F5LadderLeaderBoardData>(ApiHelper.getF5LadderLeaderBoardData(-1), loader: view.Loader);
        if (board == null) return false;
        int user_id = game.current_user_data!.user_id, own = board.leader_board_teams.FindIndex(team => team.user.id == user_id);
        view.Leaderboard.Show(board.leader_board_teams, (row, team, i) => row.Show(team, i + 1, i == own));
        // A manager who isn't on the board has no place to show, but the board is loaded, so this
        // is no failure.
        if (own < 0) return true;
        if (view.ShowPlace(own, from_match ? board.change_in_rank : 0) is { } climb)
        {
            await climb;
            await seconds(Looking);
            close();
        }
        return true;
    }

    async Task<bool> getF5LadderMatchRewardsDataAndRender()
    {
        var rewards = await request<F5LadderRewardsData>(ApiHelper.getLadderTierRewardsData(), loader: view.Loader);
        if (rewards == null) return false;
        // Without ranking points in the bundle the rating is 0. The first matching tier wins, and
        // -1 means that none matches.
        int rating = bundle.getInt("ranking_points", 0), own = rewards.rewards_data.FindIndex(Has);
        view.Rewards.Show(rewards.rewards_data, (row, tier, i) => row.Show(tier, i == own));
        view.ShowTier(own);
        return true;

        // Both bounds are inclusive, and a maximum of 0 means no upper limit: a rating of 1500
        // fits a tier from 1400 to 0.
        bool Has(F5LadderRewards tier) => rating >= tier.minimum_ranking_points && (rating <= tier.maximum_ranking_points || tier.maximum_ranking_points == 0);
    }

    async Task<bool> getPreviousMatchesList()
    {
        var matches = await request<F5LadderMatches>(ApiHelper.getCompletedLadderMatchesList(), loader: view.Loader);
        // Only a missing answer is retried; an empty list counts as loaded.
        if (matches == null) return false;
        int team_id = game.current_user_data!.team_id;
        view.Matches.Show(matches.previous_matches, (row, match) =>
        {
            row.Show(match, team_id);
            row.Pressed = () =>
            {
                close();
                game.gotoMatch(match.id, show_summary_page: true);
            };
        });
        return true;
    }
}
