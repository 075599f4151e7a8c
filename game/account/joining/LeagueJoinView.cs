namespace Vantrel.Game;

/// <summary>From the cup of the premier league down to where a new club begins, and the way in.</summary>
public sealed class LeagueJoinView : View
{
    public readonly Button Join = new("Join league") { Icon = Icon.Trophy, Grow = 1, Height = Space.MainButton, IsDefault = true };
    public readonly IconButton BackButton = new(Icon.ArrowLeft) { Name = nameof(BackButton), Anchor = default(SKPoint), Shift = new(Space.Edge, Space.Edge) };

    readonly Node place = new();
    readonly Message words = new("", Mood.Happy);
    readonly Column foot = new() { Anchor = new(0, 1), Width = Screen.PageWidth, Gap = Space.Medium, Padding = new Inset(Space.Edge, 0, Space.Edge, Space.Large) };

    protected override Node Build()
    {
        foot.Add(words);
        foot.Add(new Row { Children = [Join] });
        return new()
        {
            Solid = true,
            Clips = true,
            Children =
            [
                new NightGround { Light = (Palette.GoldLight, Palette.Gold), LightAt = 0 },
                place,
                new Drawn((canvas, r) => canvas.Box(r with { Top = r.Bottom - 560 }, 0, Fill.Down(Palette.Night.Faint(0), Palette.Night.Faint(.92f), Palette.Night))) { Kept = true },
                foot,
                BackButton,
            ],
        };
    }

    /// <param name="message">What the assistant says about it.</param>
    /// <param name="play">Plays a sound.</param>
    public void Show(string logo, string message, Action<string> play)
    {
        words.Text = message;
        var stairs = place.Add(new DivisionStairs(logo));
        Run(() => stairs.Show(play));
    }
}
