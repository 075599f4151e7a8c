/*
 * Lays out the crest on the left and two rows beside it: name, level progress and icon buttons
 * above, the three purses below. It makes no decisions itself; its parts are public so that a
 * controller can fill them and attach presses, while the two labels can only be written through
 * ClubName and ToNextLevel.
 */
namespace Vantrel.Game;

/// <summary>The club at a glance: its crest and name, the way to the manager's next level, and what the club owns.</summary>
public sealed class HomeHeader : TopGround
{
    const float IconSize = 50;

    readonly Label name = new("", Letter.Heading) { Grow = 1 };
    readonly Label toNextLevel = new("", Letter.SmallNote.Sized(16)) { Align = 1 };

    public HomeHeader()
    {
        (Height, Gap, Padding) = (134, Space.Medium, new Inset(Space.Edge, 0));
        // Property initializers run before the constructor's body, so the crest and the parts
        // added below already exist here.
        Add(Crest);
        Add(new Column
        {
            Grow = 1,
            Gap = Space.Small,
            Children =
            [
                new Row
                {
                    Gap = Space.Small,
                    Children = [name, new Column { Width = 126, Gap = Space.Tiny, Children = [toNextLevel, Way] }, MatchTracker, Notifications, Settings],
                },
                new Row { Gap = Space.Small, Children = [Money, Glintcoins, Reputation] },
            ],
        });
    }

    public CrestButton Crest { get; } = new(104) { Name = nameof(Crest) };
    public Purse Money { get; } = new(Currency.Money) { Name = nameof(Money), Grow = 1 };
    public Purse Glintcoins { get; } = new(Currency.Glintcoins) { Name = nameof(Glintcoins), Grow = 1 };
    /// <summary>
    /// Made without a plus, unlike the other two, so a press on the purse itself is all there is to
    /// attach.
    /// </summary>
    public Purse Reputation { get; } = new(Currency.Reputation, plus: false) { Name = nameof(Reputation), Grow = 1 };
    /// <summary>
    /// Starts inactive, and is meant to be switched on only while there is a match to follow.
    /// </summary>
    public IconButton MatchTracker { get; } = new(Icon.AccessPoint, IconSize) { Name = nameof(MatchTracker), TouchReach = 10, Active = false };
    public IconButton Notifications { get; } = new(Icon.Bell, IconSize) { Name = nameof(Notifications), TouchReach = 10 };
    public IconButton Settings { get; } = new(Icon.Cog, IconSize) { Name = nameof(Settings), TouchReach = 10 };

    /// <summary>The way to the manager's next level.</summary>
    public Bar Way { get; } = new(0, Palette.Gold);

    public string ToNextLevel { set => toNextLevel.Text = value; }
    public string ClubName { set => name.Text = value; }
}

/// <summary>The club's crest with the manager's level on it.</summary>
public sealed class CrestButton : Pressable
{
    readonly Picture crest;

    public CrestButton(float size)
    {
        (Kept, Bleed) = (true, Space.Small);
        crest = Add(new Picture("", size) { Otherwise = "logo_11" });
    }

    public string Logo { set => crest.Source = value; }
    public int Level { get; set { field = value; Invalidate(); } }

    /// <summary>
    /// Paints in order from back to front: the tint of a hovered or held button, then the badge,
    /// its rim, and the number on top.
    /// </summary>
    protected override void DrawOver(SKCanvas canvas)
    {
        if (Hovered || Held) canvas.Box(Box, Space.Corner, SKColors.White.Faint(Held ? .16f : .08f));
        // With a width of 104 the badge runs from 64 to 108, so it sticks out 4 beyond the right
        // edge.
        var r = new SKRect(W - 40, H - 30, W + 4, H);
        canvas.Box(r, 14, Fill.Down(Palette.GoldLight, Palette.GoldDeep));
        canvas.Outline(r, 14, Marked ? SKColors.White : Palette.PanelLow, 2.5f);
        canvas.Text($"{Level}", r.MidX, r.MidY, Letter.Label.In(Palette.Ink), .5f);
    }
}
