namespace Vantrel.Game;

/// <summary>The tabs of <see cref="FiveOverLadderDetailsView"/>.</summary>
public enum FiveOverLadderTab
{
    Leaderboard,
    Rewards,
    Matches,
}

public sealed class FiveOverLadderDetailsView : PopupView
{
    public readonly Tabs Tabs = new(
        ("Rankings", Icon.Podium),
        ("Rewards", Icon.TreasureChest),
        ("Matches", Icon.Cricket)
    );

    public readonly Rows<LeaderboardRow> Leaderboard = new()
    {
        WhenEmpty = new EmptyList("Nobody has played here yet."),
    };
    public readonly GroupsLine Groups = new();
    public readonly Rows<TierRow> Rewards = new();
    public readonly Rows<PlayedMatchRow> Matches = new() { WhenEmpty = new EmptyList("No matches!") };

    public readonly RatingChart RatingChart = new();

    /// <summary>The heading of the leaderboard, with the name of the group.</summary>
    public readonly Heading Group = new("", "Ranking in this group");

    /// <summary>The heading above the rewards, with the manager's own rating.</summary>
    public readonly Heading Rating = new("", "What a win usually earns");

    readonly ScrollView leaderboardScroll;
    readonly ScrollView rewardsScroll;
    readonly ContentSwitcher contents;

    public FiveOverLadderDetailsView()
    {
        leaderboardScroll = new() { Grow = 1, Child = Leaderboard };
        rewardsScroll = new() { Grow = 1, Child = Rewards };
        contents = Tabs.CreateContents(
            new Column { Gap = Space.Small, Children = [Group, leaderboardScroll] },
            new Column { Gap = Space.Small, Children = [Rating, Groups, rewardsScroll] },
            new Column { Gap = Space.Medium, Children = [RatingChart, new ScrollView { Grow = 1, Child = Matches }] }
        );
    }

    public override bool ReturnsWithPage => true;

    protected override Node Build() => new Sheet("The ladder", CloseButton, Tabs, contents);

    /// <summary>Scrolls a tier to the middle of the list.</summary>
    public void ScrollToTier(int index) => ScrollToMiddle(rewardsScroll, index, TierRow.RowHeight);

    /// <summary>
    /// Scrolls a team to the middle of the leaderboard. If it has climbed or fallen, it moves there from its old place.
    /// </summary>
    /// <param name="change">The number of places that the team has climbed, or fallen if negative.</param>
    /// <returns>Completes when the team has arrived. Null if its place hasn't changed.</returns>
    public Wait? ScrollToTeam(int index, int change)
    {
        ScrollToMiddle(leaderboardScroll, index, LeaderboardRow.RowHeight);
        if (change == 0 || Leaderboard[index] is not { } row)
            return null;
        // the last child is drawn over the others
        row.ChildIndex = Leaderboard.Children.Count - 1;
        return MoveFromOldPlace(row, change);
    }

    /// <summary>Moves a row from its old place to its new one. A long way takes longer, up to a limit.</summary>
    Wait MoveFromOldPlace(LeaderboardRow row, int change)
    {
        const float ScaleSeconds = .2f;
        const float SecondsPerPlace = .05f;
        int newRank = row.Rank;
        int oldRank = newRank + change;
        float maxDistance = leaderboardScroll.H;
        float distance = Math.Clamp(change * LeaderboardRow.RowHeight, -maxDistance, maxDistance);
        float seconds = .5f + Math.Min(1, Math.Abs(change) * SecondsPerPlace);
        row.Rank = oldRank;
        row.Offset = new(0, distance);
        row.ScaleTo(1.02f, ScaleSeconds);
        return row.MoveTo(default, seconds, delay: .6f).Then(ShowNewRank).UntilEnded();

        void ShowNewRank()
        {
            row.Rank = newRank;
            row.ScaleTo(1, ScaleSeconds);
        }
    }

    void ScrollToMiddle(ScrollView list, int index, float rowHeight)
    {
        Screen!.Arrange();
        list.ScrollOffset = (index + .5f) * rowHeight - list.H / 2;
        Screen.Arrange();
    }
}

/// <summary>A team in the leaderboard of the manager's group.</summary>
public sealed class LeaderboardRow : ListRow
{
    public const float RowHeight = 76;
    const int GoldenRanks = 10;

    readonly Label rank = new("", TextStyles.Figure) { Width = 58, Align = .5f };
    readonly Label name = new("", TextStyles.Name) { Grow = 1 };
    readonly Label rating = new("", TextStyles.Figure);
    readonly ClubCrest crest = new("", 52);

    public LeaderboardRow()
    {
        Height = RowHeight;
        Gap = Space.Medium;
        Children = [rank, crest, name, rating];
    }

    public int Rank
    {
        get;
        set
        {
            field = value;
            rank.Text = $"{value}";
            rank.Style = TextStyles.Figure.WithColor(value <= GoldenRanks ? Palette.Gold : Palette.Text);
        }
    }

    public void Show(Team team, int place, bool isOwn)
    {
        Rank = place;
        IsHighlighted = isOwn;
        IsEven = place % 2 == 0;
        crest.Source = team.User.ClubLogoUrl;
        name.Text = team.User.UserName;
        rating.Text = Format.Number(team.RankingPoints);
    }
}

/// <summary>
/// Shows the groups of tiers, each with the rating at which it begins. The manager's own group is highlighted.
/// </summary>
public sealed class GroupsLine : Node
{
    string ownGroup = "";
    int[] ratings = [];

    public GroupsLine() => IsCached = true;

    public void Show(string ownGroup, params int[] ratings)
    {
        this.ownGroup = ownGroup;
        this.ratings = ratings;
        Invalidate();
    }

    protected override SKSize Measure(float available) => new(available, 128);

    protected override void Draw(SKCanvas canvas)
    {
        const float HalfGap = 4;
        const float BadgeHeight = 76;
        float groupWidth = W / Math.Max(1, ratings.Length);
        foreach (var (i, rating) in ratings.Index())
        {
            string group = LadderTierStyle.GetGroup(i + 1);
            var panel = SKRect.Create(i * groupWidth + HalfGap, 2, groupWidth - 2 * HalfGap, H - 4);
            var badge = SKRect.Create(panel.Left, panel.Top + 8, panel.Width, BadgeHeight);
            Panel.Paint(canvas, panel, group == ownGroup ? Tone.Lit : Tone.Well, Space.SmallCorner);
            LadderTierStyle.DrawBadge(canvas, badge, group, tierName: "");
            canvas.DrawText($"{Format.Number(rating)}+", panel.MidX, panel.Bottom - 20, TextStyles.SmallFigure, .5f);
        }
    }
}

/// <summary>Shows the rewards for a win in a tier.</summary>
public sealed class TierRow : ListRow
{
    public const float RowHeight = 92;

    readonly DrawnNode badge;
    readonly Label name = new("", TextStyles.Name);
    readonly Label range = new("", TextStyles.Note);
    readonly Amount money = new(Currency.Money, "");
    readonly Amount reputation = new(Currency.Reputation, "");
    LadderTierRewards tier = new();

    public TierRow()
    {
        Height = RowHeight;
        Gap = Space.Medium;
        badge = new((canvas, r) => LadderTierStyle.DrawBadge(canvas, r, tier.TierGroup, tier.Name))
        {
            Width = 84,
            Height = 80,
        };
        Add(badge);
        Add(
            new Column
            {
                Grow = 1,
                Gap = 2,
                Children = [name, range],
            }
        );
        Add(new Row { Gap = Space.Large, Children = [money, reputation] });
    }

    public void Show(LadderTierRewards tier, bool isOwn)
    {
        this.tier = tier;
        IsHighlighted = isOwn;
        badge.Invalidate();
        name.Text = LadderTierStyle.GetName(tier.TierGroup, tier.Name);
        bool isHighestTier = tier.MaximumRankingPoints == 0;
        range.Text = isHighestTier
            ? $"{Format.Number(tier.MinimumRankingPoints)}+"
            : $"{Format.Number(tier.MinimumRankingPoints)} - {Format.Number(tier.MaximumRankingPoints)}";
        money.Text = Format.Money(tier.Money);
        reputation.Text = Format.Number(tier.Reputation);
    }
}
