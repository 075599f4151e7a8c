namespace Vantrel.Game;

/// <summary>
/// What a match has brought: who has won and how, the best players, the rewards or the reasons of a loss, and what comes
/// next. It is a page of the frame, or lies above the match that has just been played.
/// </summary>
public sealed class MatchSummaryView : PageView
{
    const int MostReasons = 3;

    public readonly Button HomeButton = new("Home", ButtonKind.Secondary) { Icon = Icon.HomeVariant, Width = 216, Height = Space.MainButton };
    public readonly Button CollectButton = new("Collect all") { Icon = Icon.Gift, Grow = 1, Height = Space.MainButton };
    public readonly Button PlayMoreButton = new("Play More") { Icon = Icon.Cricket, Grow = 1, Height = Space.MainButton };
    public readonly LoadingMark Loader = new() { Anchor = new(.5f, .42f), Active = false };

    readonly AfterMatchGround ground = new();
    readonly ConfettiShower confetti = new();
    readonly Column summary = new() { Grow = 1, Gap = Space.Medium, Padding = new Inset(Space.Edge, 30, Space.Edge, Space.Medium) };
    readonly Column page;
    readonly Node instead = new();
    readonly RewardPurses purses = new();
    RewardTile[] rewards = [];

    public MatchSummaryView()
    {
        (Title, HasFoot, Solid) = ("Match summary", true, true);
        page = new() { Active = false, Children = [summary, Look.Page.Foot(HomeButton, CollectButton, PlayMoreButton)] };
    }

    /// <summary>The back key, where no page frame has a use for it.</summary>
    public Action? Left { get; set; }

    public override bool Modal => Parent is TopLayer;

    /// <summary>For each reason of a loss that has a way to do better: the button that leads there.</summary>
    public IEnumerable<(LossReasonDataRow Reason, Button Button)> WaysToDoBetter { get; private set; } = [];

    protected override Node Build() => new() { Children = [ground, confetti, page, instead, Loader, purses] };

    protected override bool OnLooseKey(KeyPress key)
    {
        if (!Modal || key.Key != Key.Escape) return false;
        Left?.Invoke();
        return true;
    }

    /// <param name="own_team_id">Whose win or loss it is.</param>
    public void Show(MatchSummeryData data, int own_team_id)
    {
        var match = data.match;
        var outcome = ground.Outcome = match.OutcomeFor(own_team_id);
        instead.DestroyChildren();
        summary.DestroyChildren();
        page.Active = true;
        summary.Add(Shout(outcome));
        summary.Add(new Label(AppHelper.firstCharToUpper(match.result_message), Letter.Body) { Align = .5f, Shadow = true });
        if (match.ladder_ranking_points_change != 0) summary.Add(Rating(match.ladder_ranking_points_change));
        bool home = match.home_team_id == own_team_id;
        summary.Add(new AfterMatchPlayers
        {
            Grow = 1,
            Outcome = outcome,
            Own = PlayAreaController.Kit(home ? match.home_team_jersey_type : match.away_team_jersey_type),
            Opponents = PlayAreaController.Kit(home ? match.away_team_jersey_type : match.home_team_jersey_type),
        });
        if (BestPlayerPanel.Of(data) is { } best) summary.Add(best);
        summary.Add(Sides(data));
        if (outcome == MatchOutcome.Won) ShowRewards(data);
        else ShowReasons(data.match_analysis_data);
        if (outcome == MatchOutcome.Won) confetti.Rain();
    }

    static ShinyText Shout(MatchOutcome outcome)
    {
        var (words, light, deep) = outcome switch
        {
            MatchOutcome.Won => ("Victory", Palette.GoldLight, Palette.Gold),
            MatchOutcome.Tied => ("A tie", SKColors.White, Palette.Cyan),
            _ => ("Defeat", SKColors.White, Palette.Quiet.Darker(.15f)),
        };
        return new(words, Letter.Shout, Fill.Down(light, deep, deep.Darker(.15f)), outcome == MatchOutcome.Won ? new(0xFF5A2A08) : Palette.Ink);
    }

    static Row Rating(int change) => new()
    {
        Along = .5f,
        Children =
        [
            new Pill($"{(change > 0 ? "+" : "−")}{Math.Abs(change)} rating", change > 0 ? Palette.Lime : Palette.Red.Lighter(.3f))
            {
                Icon = change > 0 ? Icon.TrendingUp : Icon.TrendingDown, Filled = true,
            },
        ],
    };

    static Panel Sides(MatchSummeryData data)
    {
        var match = data.match;
        MatchSummary? Innings(int team) => data.match_summary.Find(innings => innings.team_id == team);
        return new()
        {
            Child = new Row
            {
                Gap = Space.Large,
                Cross = Cross.Start,
                Children =
                [
                    new InningsSummary(match.home_team_name, match.home_team_club_logo_url, Innings(match.home_team_id), match.winner_team_id != match.away_team_id),
                    new InningsSummary(match.away_team_name, match.away_team_club_logo_url, Innings(match.away_team_id), match.winner_team_id != match.home_team_id),
                ],
            },
        };
    }

    void ShowRewards(MatchSummeryData data)
    {
        summary.Add(new Heading("Rewards"));
        rewards =
        [
            .. new (Currency Currency, int Won)[]
            {
                (Currency.Money, data.f5_match_rewards_finance + data.f5_match_objective_rewards_finance),
                (Currency.Reputation, data.f5_match_rewards_mrp + data.f5_match_objective_rewards_mrp), (Currency.Glintcoins, data.credits_won),
            }.Where(reward => reward.Won > 0).Select(reward => new RewardTile(reward.Currency, reward.Won)),
        ];
        if (rewards.Length > 0) summary.Add(new Row { Gap = Space.Small, Cross = Cross.Stretch, Children = rewards });
        else summary.Add(new Panel { Child = new Paragraph("You have won all of today's rewards already. Every win still lifts your rating.", Letter.Body.In(Palette.Quiet)) { Align = .5f } });
    }

    void ShowReasons(List<LossReasonDataRow> reasons)
    {
        if (reasons.Count == 0) return;
        summary.Add(new Heading("How to do better"));
        var rows = reasons.Take(MostReasons).Select(reason => (Reason: reason, Row: summary.Add(new LossReasonRow(reason)))).ToList();
        WaysToDoBetter = [.. from row in rows where row.Row.Button != null select (row.Reason, row.Row.Button)];
    }

    /// <summary>Rewards are collected before anything else.</summary>
    public void ShowWaysOn(bool collected) => (CollectButton.Active, HomeButton.Active, PlayMoreButton.Active) = (!collected, collected, collected);

    /// <summary>Says why there is no summary to be seen, and shows the way on.</summary>
    public void ShowInstead(string words, Button wayOn)
    {
        instead.DestroyChildren();
        instead.Add(new EmptyList(words, wayOn) { Anchor = new(.5f, .42f) });
    }

    /// <summary>The rewards fly to the manager's purses, which count from what he had to what he has.</summary>
    /// <param name="purseOf">The purses of the page's frame; without one, some come down over the page.</param>
    public async Task Collect(CurrentUserData before, CurrentUserData after, Func<Currency, Purse>? purseOf = null)
    {
        const float apart = .25f;
        if (purseOf == null) await purses.ComeDown(before);
        Tween? last = null;
        foreach (var reward in rewards)
        {
            var purse = (purseOf ?? purses.Of)(reward.Currency);
            double owned = RewardPurses.Owned(before, reward.Currency);
            purse.Show(owned);
            last = RewardFlight.Collect(reward.Coin, purse, reward.Currency, RewardPurses.Owned(after, reward.Currency) - owned);
            await Screen!.Time.RealSeconds(apart);
        }
        if (last != null) await last.Ended();
    }
}
