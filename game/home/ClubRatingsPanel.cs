namespace Vantrel.Game;

/// <summary>Shows the team's strength and the club's net worth, each compared with the best in the league.</summary>
public sealed class ClubRatingsPanel : Panel
{
    readonly ValueRing batting = new("XI batting", 0, Palette.Gold);
    readonly ValueRing bowling = new("XI bowling", 0, Palette.Cyan);
    readonly ValueRing netWorth = new("Net worth", 0, Palette.Green);

    bool hasAnimated;

    public ClubRatingsPanel()
    {
        Grow = 1;
        Justify = .5f;
        Padding = new Inset(Space.Medium + 4, Space.Tiny);
        NetWorthButton = new() { Name = nameof(NetWorthButton), Child = netWorth };
        Add(new Row { Children = [batting, new Spacer(), bowling, new Spacer(), NetWorthButton] });
    }

    public PressableArea NetWorthButton { get; }

    /// <param name="animates">Whether the rings fill up with an animation.</param>
    public void Show(DashboardData data, bool animates)
    {
        // after the first animation, animate every update: setting a value directly would cut off an animation that is
        // still running
        hasAnimated |= animates;
        batting.Text = $"{Rounding.ToWholeStars(data.BattingStars)}";
        bowling.Text = $"{Rounding.ToWholeStars(data.BowlingStars)}";
        netWorth.Text = data.Team.NetWorth > 0 ? Format.Money(data.Team.NetWorth) : "";
        Fill(batting, data.BattingStrengthShare);
        Fill(bowling, data.BowlingStrengthShare);
        Fill(netWorth, data.NetWorthShare);

        void Fill(ValueRing ring, float share)
        {
            float percentage = 100 * share;
            if (hasAnimated)
                ring.FillTo(percentage, 1);
            else
                ring.Value = percentage;
        }
    }
}
