namespace Vantrel.Game;

/// <summary>
/// What a match has brought: who has won and how, the best players, the rewards or the reasons of a loss, and what comes
/// next. It is a page of the frame, or lies above the match that has just been played.
/// </summary>
public sealed class MatchSummaryView : LoadedView
{
    const int MostReasons = 3;

    public readonly Button HomeButton = new("Home", ButtonKind.Secondary) { Icon = Icon.HomeVariant, Width = 216, Height = Space.MainButton };
    public readonly Button CollectButton = new("Collect all") { Icon = Icon.Gift, Grow = 1, Height = Space.MainButton };
    public readonly Button PlayMoreButton = new("Play More") { Icon = Icon.Cricket, Grow = 1, Height = Space.MainButton };

    readonly NightGround ground = new();
    readonly ConfettiShower confetti = new();
    readonly Column summary = new() { Gap = Space.Medium, Padding = new Inset(Space.Edge, 30, Space.Edge, Space.Medium) };
    readonly Row foot;
    readonly Column page;
    readonly RewardPurses purses = new();
    VictoryKitPanel? kit;
    Heading? heading;
    RewardTile[] rewards = [];

    public MatchSummaryView()
    {
        (Title, Solid) = ("Result", true);
        foot = Look.Page.Foot(HomeButton, CollectButton, PlayMoreButton);
        page = new() { Children = [purses, new Scroll { Grow = 1, Child = summary }, foot] };
    }

    /// <summary>The back key, where no page frame has a use for it.</summary>
    public Action? Left { get; set; }

    public override bool Modal => Parent is TopLayer;

    /// <summary>For each reason of a loss that has a way to do better: the button that leads there.</summary>
    public IEnumerable<(LossReasonDataRow Reason, Button Button)> WaysToDoBetter { get; private set; } = [];

    /// <summary>Opens the kit that the match has brought, while there is one to open.</summary>
    public Button? KitButton => kit?.OpenButton;

    protected override Node BuildContents() => new() { Children = [ground, confetti, page] };

    protected override bool OnLooseKey(KeyPress key)
    {
        if (!Modal || key.Key != Key.Escape) return false;
        Left?.Invoke();
        return true;
    }

    /// <param name="own_team_id">Whose win or loss it is.</param>
    public void Show(MatchSummeryData data, int own_team_id)
    {
        ShowContents();
        var match = data.match;
        var outcome = match.OutcomeFor(own_team_id);
        ground.Light = outcome switch
        {
            MatchOutcome.Won => (Palette.GoldLight, Palette.Gold),
            MatchOutcome.Lost => null,
            _ => (Palette.Cyan, Palette.Blue),
        };
        summary.DestroyChildren();
        foot.Active = HasFoot = data.is_f5_pool_match;
        if (data.show_collect_quest_button) (HomeButton.Text, HomeButton.Icon, HomeButton.Width) = ("Quest completed", Icon.ClipboardCheck, 330);

        summary.Add(Shout(outcome));
        summary.Add(new Label(AppHelper.firstCharToUpper(match.result_message), Letter.Body) { Align = .5f, Shadow = true });
        summary.Add(Progress(data));
        summary.Add(new AfterMatchPlayers(match, outcome, is_away: match.away_team_id == own_team_id) { Grow = 1 });
        if (BestPlayerPanel.Of(data) is { } best) summary.Add(best);
        summary.Add(Sides(data));
        if (data.is_f5_pool_match && (outcome == MatchOutcome.Won || data.show_f5_pool_rewards)) ShowRewards(data);
        ShowReasons(data.match_analysis_data);
        if (data.is_this_match_eligible_for_chest_reward) kit = summary.Add(new VictoryKitPanel(data));
        if (outcome == MatchOutcome.Won) confetti.Rain();
    }

    static ShinyText Shout(MatchOutcome outcome)
    {
        var (words, light, deep) = outcome switch
        {
            MatchOutcome.Won => ("Victory", Palette.GoldLight, Palette.Gold),
            MatchOutcome.Lost => ("Defeat", SKColors.White, Palette.Quiet.Darker(.15f)),
            _ => (outcome == MatchOutcome.Tied ? "A tie" : "The result", SKColors.White, Palette.Cyan),
        };
        return new(words, Letter.Shout, Fill.Down(light, deep, deep.Darker(.15f)), outcome == MatchOutcome.Won ? new(0xFF5A2A08) : Palette.Ink);
    }

    /// <summary>How the manager's rating changes, and what his players have learnt.</summary>
    static Row Progress(MatchSummeryData data)
    {
        int rating = data.match.ladder_ranking_points_change;
        var line = new Row { Along = .5f, Gap = Space.Small };
        if (rating > 0) line.Add(new Pill($"+{rating} rating", Palette.Lime) { Icon = Icon.TrendingUp, Filled = true });
        if (rating < 0) line.Add(new Pill($"−{-rating} rating", Palette.Red.Lighter(.3f)) { Icon = Icon.TrendingDown, Filled = true });
        if (data.players_experience_log_data.Count > 0) line.Add(new ExperiencePill(data));
        return line;
    }

    /// <summary>Both sides with their best players. Pressed, it has room for all of them.</summary>
    static Node Sides(MatchSummeryData data)
    {
        var match = data.match;
        var panel = new Panel();
        InningsSummary
            home = new(match.home_team_name, match.home_team_club_logo_url, match.home_team_performance, match.home_team_overs,
                Innings(match.home_team_id), ahead: match.winner_team_id != match.away_team_id),
            away = new(match.away_team_name, match.away_team_club_logo_url, match.away_team_performance, match.away_team_overs,
                Innings(match.away_team_id), ahead: match.winner_team_id != match.home_team_id);
        panel.Add(new Row { Gap = Space.Large, Cross = Cross.Start, Children = [home, away] });
        if (match.match_data_deleted) panel.Add(new Label("Nobody remembers the details of this match any more", Letter.Note) { Align = .5f });
        if (!home.HasMore && !away.HasMore) return panel;

        var arrow = new Symbol(Icon.ChevronDown, Palette.Quiet, 30) { Anchor = new(.5f, 1) };
        return new Touchable
        {
            Corner = Space.Corner,
            Children = [panel, arrow],
            Pressed = () =>
            {
                home.Whole = away.Whole = !home.Whole;
                arrow.Icon = home.Whole ? Icon.ChevronUp : Icon.ChevronDown;
            },
        };

        MatchSummary? Innings(int team) => data.match_summary.Find(innings => innings.team_id == team);
    }

    void ShowRewards(MatchSummeryData data)
    {
        heading = summary.Add(new Heading("Rewards", data.f5_match_objective_rewards_finance > 0 ? "With today's bonus" : ""));
        rewards = RewardTile.For(
            data.f5_match_rewards_finance + data.f5_match_objective_rewards_finance,
            data.f5_match_rewards_mrp + data.f5_match_objective_rewards_mrp, data.credits_won);
        const string none = "You have won all of today's rewards already. Every win still lifts your rating.";
        if (rewards.Length > 0) summary.Add(RewardTile.Line(rewards));
        else summary.Add(new Panel { Child = new Paragraph(none, Letter.Body.In(Palette.Quiet)) { Align = .5f } });
    }

    void ShowReasons(List<LossReasonDataRow> reasons)
    {
        if (reasons.Count == 0) return;
        summary.Add(new Heading("How to do better"));
        var rows = reasons.Take(MostReasons).Select(reason => (Reason: reason, Row: summary.Add(new LossReasonRow(reason)))).ToList();
        WaysToDoBetter = [.. from row in rows where row.Row.Button != null select (row.Reason, row.Row.Button)];
    }

    /// <summary>The kit opens, and what was in it takes its place.</summary>
    public async Task Open(ChestRewardsData contents)
    {
        kit!.OpenButton.Active = false;
        await kit.Open().Ended();
        rewards = RewardTile.For(contents.finance, 0, (int)contents.credits);
        kit.Destroy();
        summary.Add(RewardTile.Line(rewards));
        await Screen!.Time.RealSeconds(RewardTile.Counting);
    }

    /// <summary>Rewards are collected before anything else.</summary>
    public void ShowWaysOn(bool collected)
    {
        (CollectButton.Active, HomeButton.Active, PlayMoreButton.Active) = (!collected, collected, collected);
        if (collected && rewards.Length > 0) heading?.Note = "Collected";
    }

    /// <summary>The rewards fly to the manager's purses, which count from what he had to what he has.</summary>
    /// <param name="purseOf">The purses of the page's frame; without one, some come down above what is told.</param>
    public async Task Collect(CurrentUserData before, CurrentUserData after, Func<Currency, Purse>? purseOf = null)
    {
        if (purseOf == null) await purses.ComeDown(before);
        await RewardTile.Collect(rewards, before, after, purseOf ?? purses.Of);
    }
}
