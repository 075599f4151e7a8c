namespace Vantrel.Game;

/// <summary>How strong the team is beside the best of its league, and what the club is worth.</summary>
public sealed class TeamHq : Panel
{
    readonly Ring batting = new("Batting", 0, Palette.Gold), bowling = new("Bowling", 0, Palette.Cyan), networth = new("Net worth", 0, Palette.Green);

    public TeamHq()
    {
        (Grow, Along, Padding) = (1, .5f, new Inset(Space.Medium + 4, Space.Small));
        Networth = new() { Name = nameof(Networth), Child = networth };
        Add(new Row { Children = [batting, new Spacer(), bowling, new Spacer(), Networth] });
    }

    public Touchable Networth { get; }

    /// <param name="fills">The circles fill up before the manager's eyes.</param>
    public void Show(DashboardData data, bool fills)
    {
        batting.Text = $"{(int)data.batting_stars}";
        bowling.Text = $"{(int)data.bowling_stars}";
        networth.Text = data.team.networth > 0 ? AppHelper.formatMoney(data.team.networth) : "";
        Fill(batting, data.batting_strength_percentage);
        Fill(bowling, data.bowling_strength_percentage);
        Fill(networth, data.networth_percentage);

        void Fill(Ring ring, float part)
        {
            if (fills) ring.FillTo(100 * part, 1);
            else ring.Value = 100 * part;
        }
    }
}
